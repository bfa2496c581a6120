/*
 * Takes a manufacturer's business through the browser: quoting lessees, having projects and loans
 * approved, claiming the fee, buying back late leases and querying what is leased. press and start
 * wait for the page's answer before they return, so a test can go on from there or read the store.
 * Outcomes are read from the texts of the pages and, where figures count, from the stored records.
 * The tests share one client and hence one store, where records of one test are there for the
 * next; so counts and limits are taken before a step and compared after it.
 */
import { receivableOf } from '@backend/business/receipts/receivables';
import { scheduleDocumentOf } from '@backend/business/schedules/storedSchedules';
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { isRent } from '@/business/schedules/records';
import { sumOf } from '@/core/money';
import { button, goTo, input, named, openTask, said, startClient, TASKS } from './harness';

const client = startClient();

/**
 * Doesn't wait for an outcome: it is used where a refusal is expected as well as where the step is
 * completed, and the caller checks the message.
 */
const finish = (page: Page) => button(page, '完成此步骤').click();
const step = (page: Page, name: string) =>
  page.locator('article').getByText(name, { exact: true }).filter({ visible: true }).first().click();
const isMade = (page: Page) => said(page, '生成租金表成功');

/**
 * The button in the footer opens a dialog with one of the same name. The message is built from the
 * name too, such as 提交 and 提交成功, so this fits operations that are answered in that way.
 */
async function press(page: Page, name: string): Promise<void> {
  await page.locator('footer').getByRole('button', named(name)).click();
  await page.getByRole('dialog').getByRole('button', named(name)).click();
  await page.getByText(`${name}成功`).first().waitFor();
}

async function approve(user: string, task: string): Promise<void> {
  const page = await client.open({ user, path: TASKS });
  await openTask(page, task);
  await page.getByLabel('意见').last().fill('同意');
  await page.getByRole('radio', { name: '同意', exact: true }).check();
  await press(page, '批准');
}

async function start(page: Page, row: string, task: string): Promise<void> {
  await page.getByRole('row', { name: row }).getByRole('radio').check();
  await button(page, '发起流程').click();
  await page.getByText('流程创建成功').waitFor();
  await openTask(page, task);
}

/** Quotes a lessee for one device. */
async function quote(page: Page, lessee: string, amount: string): Promise<Locator> {
  await button(page, '新增').click();
  const dialog = page.getByRole('dialog', { name: '承租人报价' });
  await input(dialog, 'custName').fill(lessee);
  await dialog.locator('[data-field="selectQuotationCode"]').locator('[role=combobox], button, input').first().click();
  const plans = page.getByRole('dialog').last();
  await plans.getByRole('row', { name: '24期等额本息' }).locator('input').first().check();
  await button(plans, '选择').click();
  // Both amounts are set alike, so a caller that raises amount raises the principal, which is held
  // against the limit.
  await input(dialog, 'assetsAmount').fill(amount);
  await input(dialog, 'principal').fill(amount);
  await input(dialog, 'serverAmount').fill('1500');
  await button(dialog, '保存').click();
  await isMade(page);
  return dialog;
}

test('the loans in examination are paid: each lessee owes its rents, and the manufacturer asks its fee', async () => {
  const { store } = client.backend;
  await approve('gaofei', '厂商项目放款流程');
  const rents = scheduleDocumentOf(store, 'loan9')?.content.rentSchedule.rentCells.filter(isRent) ?? [];
  const debts = receivableOf(store, 'loan9')?.content.debt ?? [];
  expect(sumOf(rents, 'principal')).toBe(200_000);
  // Each rent is owed in full and in the schedule's order: the two lists must agree entry by
  // entry.
  expect(debts.filter(isRent).map(({ planCollectAmount }) => planCollectAmount)).toEqual(
    rents.map(({ currentRent }) => currentRent),
  );
  // The newest record is expected last in the list. Its 400,000, twice the principal of loan9,
  // goes out in a single instruction: toMatchObject ignores further fields but not further entries
  // of an array.
  expect(store.all('paymentApply_Info_res').at(-1)?.content.formData).toMatchObject({
    paymentType: '0',
    amount: 400_000,
    bankInstructionsList: [{ payeeAmount: 400_000, workFlowResult: '0', isFail: '0' }],
  });
});

test('a manufacturer brings a lessee, who fits in its limit; the loan is examined and paid', async () => {
  const { store } = client.backend;
  // Read before anything is asked for, as the approval further down must take exactly 300,000 off
  // it.
  const limitBefore = store.find('limit_credit_info', 'limit9')?.content.formData.availableAmount;
  const huangbo = await client.open({ user: 'huangbo', path: '/taskguide/start/manufactureProjectApproval' });
  await start(huangbo, '上海拓研', '厂商项目审批流程');
  await finish(huangbo);
  await said(huangbo, '承租人信息不能为空！');

  // More than the limit has left.
  const dialog = await quote(huangbo, '嘉兴安康诊所', '5000000.01');
  await dialog.getByRole('tab', { name: '租赁物' }).click();
  await button(dialog, '新增').click();
  const thing = huangbo.getByRole('dialog').last();
  await input(thing, 'leasesName').fill('彩色超声诊断仪');
  await input(thing, 'modelLeaseItem').fill('TY-U90');
  await input(thing, 'unitPrice').fill('300000');
  await input(thing, 'count0').fill('1');
  await button(thing, '保存').click();
  await dialog.getByRole('row', { name: 'TY-U90' }).waitFor();
  await dialog.locator('.ant-modal-close').last().click();
  await finish(huangbo);
  await said(huangbo, '承租人的融资金额和大于授信额度5000000.00!');

  // dialog is a locator, searched anew at each use, so it also finds the dialog that this click
  // opens again.
  await huangbo.getByRole('button', { name: '嘉兴安康诊所' }).click();
  // Only the principal is lowered. assetsAmount stays at 5,000,000.01 and the step is then
  // accepted, so it is the principal that counts against the limit.
  await input(dialog, 'principal').fill('300000');
  await button(dialog, '保存').click();
  await isMade(huangbo);
  await dialog.locator('.ant-modal-close').last().click();
  await finish(huangbo);
  await said(huangbo, '业务单元完成');
  const project = store.all('manufacturer:project_basic_info').at(-1);
  expect(project?.content.formData).toMatchObject({ principalSum: 300_000, serviceChargeSum: 1500 });
  await press(huangbo, '提交');
  await approve('zhoumin', '厂商项目审批流程');
  const limit = store.find('limit_credit_info', 'limit9')?.content.formData;
  expect(limit?.availableAmount).toBe(Number(limitBefore) - 300_000);

  const sales = await client.open({ user: 'huangbo', path: '/taskguide/start/manufactureLoanApproval' });
  await start(sales, String(project?.content.formData.projectNo), '厂商项目放款流程');
  await button(sales, '新增').click();
  const lessees = sales.getByRole('dialog', { name: '选择承租人' });
  await lessees.getByRole('row', { name: '嘉兴安康诊所' }).locator('input').first().check();
  await button(lessees, '选择').click();
  await sales.getByRole('button', { name: '嘉兴安康诊所' }).waitFor();
  await finish(sales);
  await said(sales, '业务单元完成');

  await step(sales, '银行账号');
  await button(sales, '保存').click();
  await said(sales, '请维护放款账号信息！');
  await button(sales, '新增').click();
  // The cells of the new row are taken by position, without the checkbox: name, bank, account
  // number and amount. The amount is that of the principal, 300,000.
  const cells = sales.getByRole('row').last().locator('input:not([type=checkbox])');
  for (const [at, text] of ['上海拓研医疗设备股份有限公司', '上海银行', '31600703001234567', '300000'].entries()) {
    await cells.nth(at).fill(text);
  }
  await button(sales, '保存').click();
  await said(sales, '保存成功');
  await step(sales, '零期租金及费用');
  await sales.getByRole('row', { name: '嘉兴安康诊所' }).filter({ visible: true }).first().waitFor();
  await button(sales, '保存').click();
  // count() answers at once, so it is asked again until no visible step is left unfinished;
  // submitting comes after that.
  await expect.poll(() => sales.getByText('未完成').filter({ visible: true }).count()).toBe(0);
  await press(sales, '提交');
  await approve('gaofei', '厂商项目放款流程');
  const loan = store.all('manufacturer:contract_loan_info_res').at(-1);
  // The 24 rents come from the plan chosen in quote, 24期等额本息.
  expect(receivableOf(store, loan?.id)?.content.debt.filter(isRent)).toHaveLength(24);
  expect(store.all('paymentApply_Info_res').at(-1)?.content.formData.amount).toBe(300_000);

  // The manufacturer gets its fee for it.
  await goTo(sales, '/business/Manufacturer/fees');
  await sales.getByRole('row', { name: '嘉兴安康诊所' }).getByRole('checkbox').check();
  await button(sales, '发起流程').click();
  await sales.getByText('流程创建成功').first().waitFor();
  await sales.getByRole('cell', { name: '1,500.00' }).filter({ visible: true }).waitFor();
  await input(sales, 'accountName').fill('上海拓研医疗设备股份有限公司');
  await input(sales, 'openingBank').fill('上海银行');
  await input(sales, 'bankAccountNo').fill('31600703001234567');
  await button(sales, '保存').click();
  await said(sales, '保存成功');
});

test('what is late for ninety days is bought back, once', async () => {
  const chenjing = await client.open({ user: 'chenjing', path: '/business/Manufacturer/Lease' });
  const row = (lessee: string) => chenjing.getByRole('row', { name: lessee });
  // Awaited to have the list loaded before the buttons are looked at, as isDisabled tells the
  // state of the moment.
  await row('泰州新安诊所').waitFor();
  expect(await button(row('泰州和顺诊所'), '回购').isDisabled()).toBe(true);
  expect(await button(row('湖州百草诊所'), '回购').isDisabled()).toBe(true);
  await button(row('泰州新安诊所'), '回购').click();
  await input(chenjing, 'buybackDate').fill('2027-01-02');
  await input(chenjing, 'buybackDate').press('Enter');
  await input(chenjing, 'buybackAmount').fill('120000');
  // Saving asks back, and the answer decides: 否 leaves no record, 是 stores the buyback.
  const save = async (answer: string) => {
    await button(chenjing, '保存').click();
    await chenjing.getByRole('dialog').getByRole('button', named(answer)).click();
  };
  const recorded = () => client.backend.store.all('manufacturer:buyback_info').length;
  const before = recorded();
  await save('否');
  expect(recorded()).toBe(before);
  await save('是');
  await said(chenjing, '保存成功');
  await button(chenjing, '返回').click();
  // Back on the list, the same button must be disabled, so that a lease can't be bought back
  // twice. It is polled because the list may still be loading.
  await expect.poll(() => button(row('泰州新安诊所'), '回购').isDisabled()).toBe(true);
});

test('a quotation goes with all that belongs to it; lessees of a cancelled application can be applied for again', async () => {
  const { store } = client.backend;
  const project = await client.open({ user: 'huangbo', path: '/taskguide/start/manufactureProjectApproval' });
  await start(project, '上海拓研', '厂商项目审批流程');
  const dialog = await quote(project, '临时诊所', '1000');
  await dialog.locator('.ant-modal-close').last().click();
  const quotation = store.all('manufacturer:project_quotation_info').at(-1);
  // The file is put into the store directly, tied to the quotation by fileId, to see that it goes
  // when the quotation is deleted.
  const file = store.put('webfs_file', { content: { formData: { fileId: quotation?.id } } }, 'user-huangbo');
  await project.getByRole('row', { name: '临时诊所' }).getByRole('checkbox').check();
  await button(project, '删除').click();
  await project.getByRole('dialog').getByRole('button', named('删除')).click();
  // Polled, because the back end may still be deleting when the click returns.
  await expect.poll(() => store.find('webfs_file', file.id)).toBeUndefined();
  expect(store.find('manufacturer:project_quotation_info', String(quotation?.id))).toBeUndefined();

  const loans = await client.open({ user: 'huangbo', path: '/taskguide/start/manufactureLoanApproval' });
  await start(loans, 'P0009', '厂商项目放款流程');
  await button(loans, '新增').click();
  const lessees = loans.getByRole('dialog', { name: '选择承租人' });
  await lessees.getByRole('row', { name: '常州仁康诊所' }).locator('input').first().check();
  await button(lessees, '选择').click();
  await loans.getByRole('button', { name: '常州仁康诊所' }).click();
  // With a smaller fee it yields less than the quotation that was approved.
  const loan = loans.getByRole('dialog', { name: '合作方放款申请' });
  // The field is taken by position, the second number of the dialog. The save succeeds all the
  // same; the low yield is told when the tab of rents is opened.
  await loan.getByRole('spinbutton').nth(1).fill('1');
  await button(loan, '保存').click();
  await isMade(loans);
  await loan.getByRole('tab', { name: '租金表' }).click();
  await said(loans, 'XIRR值低于签约审批阶段约定的XIRR，请确认！');
  await loan.locator('.ant-modal-close').last().click();
  const asked = () => store.all('manufacturer:contract_loan_info').length;
  const before = asked();
  await press(loans, '取消');
  expect(asked()).toBe(before - 1);
});

test("a lessee's rents are agreed one by one, or come in a workbook", async () => {
  const page = await client.open({ user: 'huangbo', path: '/taskguide/start/manufactureProjectApproval' });
  await start(page, '上海拓研', '厂商项目审批流程');
  const dialog = await quote(page, '湖州南浔诊所', '120000');
  // Sets how the rents are worked out, then saves. 约定租金 needs rows of agreed rents and 导入 a
  // workbook, which come after this.
  const reckon = async (way: string) => {
    await dialog.locator('[data-field="algTemplate"]').getByRole('combobox').click();
    await page.getByTitle(way, { exact: true }).last().click();
    await button(dialog, '保存').click();
    await said(page, '保存成功');
  };
  await reckon('约定租金');
  await said(page, '请先维护约定还款明细');
  await button(dialog, '新增').click();
  const agreed = dialog.getByRole('table', { name: '约定还款明细' });
  // One row stands for many rents: 6000 up to period 12 makes twelve rents of 6,000.00, which the
  // count below relies on.
  await agreed.getByLabel('结束期数').first().fill('12');
  await agreed.getByLabel('约定每期租金').first().fill('6000');
  await button(dialog, '保存').last().click();
  await isMade(page);
  const rents = dialog.getByRole('table', { name: '租金支付表' });
  await rents.getByText('6,000.00').first().waitFor();

  // Other terms leave the rows as they were agreed.
  await dialog.getByRole('tab', { name: '基本信息' }).click();
  await input(dialog, 'principal').fill('130000');
  await button(dialog, '保存').click();
  await isMade(page);
  await dialog.getByRole('tab', { name: '租金表' }).click();
  // The new principal shows that the table was worked out again; counting before that could still
  // see the old rows.
  await rents.getByText('130,000.00').first().waitFor();
  // exact keeps out amounts that merely contain the text, such as 126,000.00.
  expect(await rents.getByText('6,000.00', { exact: true }).count()).toBe(12);

  const [download] = await Promise.all([page.waitForEvent('download'), button(dialog, '下载').click()]);
  await dialog.getByRole('tab', { name: '基本信息' }).click();
  await reckon('导入');
  // The wait is begun but not awaited before the click, as awaiting it here would block the click
  // that opens the chooser. The workbook sent back is the one downloaded above.
  const chooser = page.waitForEvent('filechooser');
  await button(dialog, '导入').click();
  await (await chooser).setFiles(await download.path());
  await said(page, '导入成功');
});

test('what is leased is searched by kind of business, each with columns of its own', async () => {
  const page = await client.open({ user: 'zhangwei', path: '/Lease/CompositeLeaseQuery' });
  await page.getByRole('row', { name: /江宁安和医院.*ZW0001/ }).waitFor();
  await page.locator('[data-field="businessType"]').getByRole('combobox').click();
  await page.getByTitle('厂商项目').click();
  await button(page, '查询').click();
  // The row is awaited first, as count() doesn't wait: 0 would also be true of a page still
  // showing nothing.
  await page.getByRole('row', { name: /无锡仁康诊所.*TY-U60/ }).waitFor();
  expect(await page.getByRole('columnheader', { name: '租赁物编号' }).count()).toBe(0);
});
