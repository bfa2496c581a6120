/*
 * Follows papers and figures to where they leave the system: courier labels, a customer's
 * statement and an input invoice. Each test works through the pages of one or two users and reads
 * the messages they show; downloads are read back from disk and checked by their content. The
 * statement test computes its sums from the stored receivables first and then looks for the same
 * sums at the desk, in the workbook and on the phone.
 */
import { readFileSync } from 'node:fs';
import exceljs from 'exceljs';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import type { Receivable } from '@/business/receipts/receivables';
import { isRent } from '@/business/schedules/records';
import { formatAmount, sumOf } from '@/core/money';
import { button, goTo, input, said, startClient } from './harness';

const client = startClient();

const row = (page: Page, text: string) => page.getByRole('row', { name: text }).filter({ visible: true });
const brought = async (page: Page, press: () => Promise<void>): Promise<Buffer> => {
  // Listening starts before the press, or a quick download would be missed. Asking for the path
  // waits until the file is complete.
  const file = page.waitForEvent('download');
  await press();
  return readFileSync(await (await file).path());
};

test('a payment advice goes out: the courier is ordered once, and the label arrives', async () => {
  const page = await client.open({ user: 'chenjing', path: '/sendManage/shippingManagement' });
  const shipment = row(page, '苏州安和妇儿医院有限公司');
  // Pressed three times: without a chosen row, without a courier number, and with both. The first
  // two must be refused with different messages.
  await button(page, '打印面单').click();
  await said(page, '未勾选寄送信息');
  await shipment.getByRole('checkbox').check();
  await button(page, '打印面单').click();
  await said(page, '请先获取快递单号');
  await button(page, '获取快递单号').click();
  await said(page, '获取快递单号成功');
  const label = await brought(page, () => button(page, '打印面单').click());
  // A PDF begins with these four characters, which tells a real label from an error page saved as
  // a file.
  expect(label.subarray(0, 4).toString()).toBe('%PDF');
  await said(page, '生成面单成功');

  await goTo(page, '/sendManage/shippingManagementRes');
  // A locator is resolved at each use, so this is the row on the page just opened.
  await shipment.getByText('未寄送').click();
  // Both answers will do: a track was found, or there is none yet.
  await said(page, /获取轨迹成功|当前邮件暂无轨迹信息/);
  // Another organisation owns this one.
  await row(page, '广州云岭').getByRole('checkbox').check();
  await button(page, '移出列表').click();
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /确\s*定/ })
    .click();
  await said(page, '没有权限删除');
});

test('another customer doesn’t get what was meant for the former one', async () => {
  const page = await client.open({ user: 'chenjing', path: '/sendManage/shippingInformation?id=shipment10' });
  const advice = row(page, 'F0010');
  // The advice has to be there first, or its absence at the end would prove nothing.
  await advice.waitFor();
  await input(page, 'custName').click();
  const choice = page.getByRole('dialog', { name: '选择' });
  await choice.getByText('江宁安和医院有限公司').click();
  await button(choice, '选择').click();
  const question = page.getByRole('dialog', { name: /更换客户/ });
  // Declining leaves the advice in place. The choice is then made again from the start, and
  // accepting removes the advice.
  await question.getByRole('button', { name: /取\s*消/ }).click();
  await advice.waitFor();
  await input(page, 'custName').click();
  await choice.getByText('江宁安和医院有限公司').click();
  await button(choice, '选择').click();
  await question.getByRole('button', { name: /确\s*定/ }).click();
  await advice.waitFor({ state: 'detached' });
  await expect.poll(() => input(page, 'contactPhone').inputValue()).toBe('13800001001');
});

test('a statement has the same sums at the desk, on the phone and in the workbook as schedule and receipts', async () => {
  const receivables = client.backend.store.all('account_receivable') as unknown as Receivable[];
  // Takes the rents of one customer from all of that customer's receivables and leaves out other
  // kinds of debt.
  const rents = receivables
    .filter(({ content }) => content.formData.custId === 'cust1001')
    .flatMap(({ content }) => content.debt.filter(isRent));
  const paid = sumOf(
    rents.flatMap(({ collectItemInfo }) => collectItemInfo.filter(({ amountType }) => amountType === '1')),
    'thisCollectAmount',
  );
  const sums = [sumOf(rents, 'planCollectAmount'), paid];
  // Pins the sum to a figure, so that an empty list of rents can't pass by being zero everywhere.
  expect(sums[0]).toBe(8_719_250.78);

  const desk = await client.open({ user: 'wangqiang', path: '/Collection/statements?custCode=ZL001001' });
  for (const sum of sums) await desk.getByText(formatAmount(sum)).first().waitFor();
  const workbook = new exceljs.Workbook();
  await workbook.xlsx.load((await brought(desk, () => button(desk, '导出').click())) as never);
  const sheet = workbook.getWorksheet('对账单');
  // The values come as rows of cells with a gap at index 0, since the workbook counts from 1.
  // Flattening skips the gap, and a missing sheet leaves an empty list that fails the next check.
  const values = sheet?.getSheetValues().flatMap((cells) => (Array.isArray(cells) ? cells : [])) ?? [];
  // The sums are compared as numbers, so cells holding formatted text would not match.
  expect(values).toEqual(expect.arrayContaining(sums));
  expect(sheet?.rowCount).toBeGreaterThan(rents.length);

  const phone = await client.open({ user: 'wangqiang', path: '/Collection/statements?custCode=ZL001001', phone: true });
  for (const sum of sums) await phone.getByText(formatAmount(sum)).first().waitFor();
});

test('finance confirms an input invoice, which nobody changes from then on', async () => {
  const page = await client.open({ user: 'zhangwei', path: '/Bill/InputTaxBill/manage?id=inputtax10' });
  await input(page, 'issuer').fill('上海拓研');
  await button(page, '保存').click();
  await said(page, '保存成功');
  const finance = await client.open({ user: 'wangqiang', path: '/Bill/InputTaxBill' });
  await row(finance, '上海拓研').filter({ hasText: '待确认' }).getByText('进项税票详情').click();
  await button(finance, '确认').click();
  await said(finance, '已确认');
  await page.reload();
  // The name of whoever confirmed shows that the reloaded form is filled. The count below doesn't
  // wait and could otherwise be zero too early.
  await page.getByText('王强').first().waitFor();
  expect(await button(page, '保存').count()).toBe(0);
});
