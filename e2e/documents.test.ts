/*
 * Plays a credit application for which the account manager and a customer hand in documents, each
 * on a page of their own. The helpers work on whatever the page marks as missing, which is why the
 * same ones serve the desktop and the phone. Control passes from user to user with the task:
 * application, customer, first approval, analyst, then back to the account manager for one more
 * file and on to the analyst. The pages of the account manager and the analyst stay open and are
 * used again when the task returns to them.
 */
import { withFields } from '@backend/store/versions';
import type { Page } from 'playwright-core';
import { test } from 'vitest';
import { button, named, openTask, said, startClient, TASKS } from './harness';

const client = startClient();

/**
 * The texts of a task may come in either order, so the pattern accepts the customer before the
 * process as well as after it.
 */
const CREDIT = /苏州澄明.*授信审批流程|授信审批流程.*苏州澄明/;

const file = (name: string) => ({ name, mimeType: 'application/pdf', buffer: Buffer.from(name) });

/**
 * Presses the button of an operation, confirms it in the dialog by the button of the same name,
 * and waits for the message made of that name, such as 提交成功 for 提交.
 */
async function press(page: Page, operation: string): Promise<void> {
  await button(page, operation).last().click();
  await page.getByRole('dialog').getByRole('button', named(operation)).click();
  await page.getByText(`${operation}成功`).last().waitFor();
}

/** In the last row of a list. */
async function choose(page: Page, at: number, option: string): Promise<void> {
  // Rows without a combobox, such as the head, drop out, so the last one left is the row just
  // added. Within it, at counts the fields from 0.
  await page
    .getByRole('row')
    .filter({ visible: true, has: page.getByRole('combobox') })
    .last()
    .getByRole('combobox')
    .nth(at)
    .click();
  const choice = page.getByRole('dialog').last();
  await choice.getByRole('row', { name: option }).getByRole('radio').check();
  await choice.getByRole('button', named('选择')).click();
  await choice.waitFor({ state: 'hidden' });
}

/** What is asked for and not there yet. */
const missing = (page: Page) => page.locator('[data-missing]').filter({ visible: true });

/**
 * The locator is evaluated anew on each use: a row that has its file is no longer marked as
 * missing and drops out, so first() moves on to the next and the loop ends when none is left. A
 * file that didn't clear its mark would keep the loop going.
 */
async function handInFiles(page: Page): Promise<void> {
  const rows = missing(page).filter({ has: page.locator('input[type=file]') });
  while (await rows.count()) {
    // The name comes from the first cell without the asterisk: '*设备清单' becomes 设备清单.pdf.
    const name = String(await rows.first().locator('td').first().textContent()).replace('*', '');
    await rows
      .first()
      .locator('input[type=file]')
      .setInputFiles(file(`${name}.pdf`));
    await page.getByText(`${name}.pdf`, { exact: true }).waitFor();
  }
}

async function fillInSchedule(page: Page, isPhone = false): Promise<void> {
  await button(page, '填写资料附表').click();
  const schedule = page.getByRole('dialog').first();
  await schedule.getByText('适用的附表').waitFor();
  await schedule.getByRole('button', { name: '新增' }).filter({ visible: true }).click();
  // On a phone a row has a dialog of its own.
  const row = isPhone ? page.getByRole('dialog').last() : schedule;
  const shareholder = row.getByPlaceholder('请输入').filter({ visible: true });
  // The boxes are filled by position: the second visible one gets '100', the third '5000'.
  for (const [at, value] of ['孙敏', '100', '5000'].entries()) await shareholder.nth(at).fill(value);
  if (isPhone) await row.getByRole('button', named('保存')).click();
  await schedule.getByRole('button', named('保存')).last().click();
  await said(page, '保存成功');
  await schedule.locator('.ant-modal-close').click();
  // Nothing may be missing any more at this point, so the files have to be handed in before the
  // schedule, as both callers do.
  await missing(page).waitFor({ state: 'detached' });
}

async function writeRequest(page: Page): Promise<void> {
  await page.getByLabel('申请理由').fill('扩大经营');
  await page.getByLabel('最长期限').fill('36 months');
  await page.getByLabel('相关性类别').click();
  await page.getByTitle('CatA2', { exact: true }).click();
  // The detail belongs to the category chosen just before: CatA2.1 is looked for after CatA2 has
  // been picked.
  await page.getByLabel('相关性明细').click();
  await page.getByTitle('CatA2.1', { exact: true }).click();
  await button(page, '保存').click();
  await page.getByText('文档尚未生成').first().waitFor();
  await button(page, '完成此步骤').click();
}

test('one customer hands in its documents online, the account manager brings those of another, and more when asked', async () => {
  const { store } = client.backend;
  const company = store.find('customer_basic_info', 'cust1003');
  if (!company) throw new Error('The example customer is gone');
  // The number goes into the working copy, with the empty suffix, and into the released one, with
  // _res, so both agree whichever is read.
  for (const copy of ['', '_res']) store.put(`customer_basic_info${copy}`, withFields(company, { NurelNo: '100003' }));
  const sales = await client.open({ user: 'huangbo', path: '/business/credit/FlowCreate' });
  await button(sales, '新授信').click();
  await sales.getByRole('dialog').getByRole('row', { name: '苏州澄明' }).getByRole('radio').check();
  await sales.getByRole('dialog').getByRole('button', named('选择')).click();
  await button(sales, '发起流程').click();
  await sales.getByRole('radio', { name: '是', exact: true }).check();
  await sales.getByRole('button', { name: '新增' }).filter({ visible: true }).click();
  await choose(sales, 0, '苏州澄明医疗器械有限公司');
  // The second field names the account of the customer, the same one that opens the task on the
  // phone later.
  await choose(sales, 1, 'partner');
  await button(sales, '保存').click();
  await sales.getByText('额度1').waitFor();
  await sales.getByLabel('融资租赁').check();
  for (const amount of ['额度总额', '本次申请额度', '短融额度']) await sales.getByLabel(amount).fill('3000000');
  // The limit is shared with somebody who has no account.
  await sales.getByRole('button', { name: '新增' }).filter({ visible: true }).nth(1).click();
  await choose(sales, 0, '北京朗川医疗科技有限公司');
  await button(sales, '保存').click();
  await writeRequest(sales);
  // The document made of the request is a step of its own.
  await button(sales, '完成此步骤').click();
  // The step counts what is missing, and completing it is refused with the name of the company
  // that has no account.
  await sales.getByText(/缺 \d 项/).waitFor();
  await button(sales, '完成此步骤').click();
  await said(sales, '北京朗川医疗科技有限公司：请上传法律文件及公司基本信息相关文件');
  await handInFiles(sales);
  await fillInSchedule(sales);
  await button(sales, '完成此步骤').click();
  await said(sales, '保存完成');
  await press(sales, '提交');

  const customer = await client.open({ user: 'partner', phone: true, path: TASKS });
  await customer.getByRole('button', { name: '打开' }).first().click();
  await customer.getByRole('button', { name: '客户资料' }).click();
  await missing(customer).first().waitFor();
  await handInFiles(customer);
  await fillInSchedule(customer, true);
  await button(customer, '完成此步骤').click();
  await said(customer, '保存完成');
  await press(customer, '提交');

  const head = await client.open({ user: 'zhoumin', path: TASKS });
  await openTask(head, CREDIT);
  await press(head, '批准');

  const analyst = await client.open({ user: 'lina', path: TASKS });
  await openTask(analyst, CREDIT);
  await analyst.getByRole('radio', { name: '同意', exact: true }).check();
  await analyst.getByLabel('意见').last().fill('请补充设备清单');
  // Instead of approving, the analyst asks for more, and the opinion just written is what the
  // account manager reads next.
  await press(analyst, '资料补充');

  await openTask(sales, CREDIT);
  await sales.locator('article').getByRole('tab', { name: '苏州澄明' }).filter({ visible: true }).waitFor();
  await button(sales, '资料澄清意见').click();
  await sales.getByRole('dialog').getByRole('row', { name: '请补充设备清单' }).getByText('李娜').waitFor();
  await sales.getByRole('dialog').locator('.ant-modal-close').click();
  const wanted = sales.getByRole('row', { name: '设备清单' }).filter({ visible: true });
  await wanted.locator('input[type=file]').setInputFiles(file('设备清单.pdf'));
  await wanted.getByText('设备清单.pdf').waitFor();
  await button(sales, '完成此步骤').click();
  await said(sales, '保存完成');
  await press(sales, '提交');

  await openTask(analyst, CREDIT);
  // The test ends where the request began: the analyst finds the added file among the customer's
  // documents.
  await analyst.getByRole('listitem').filter({ hasText: '客户资料', visible: true }).getByRole('button').click();
  await button(analyst, '设备清单.pdf').waitFor();
});
