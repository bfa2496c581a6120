/*
 * Changes credit limits that are in force, in three ways: by an addition, by an amendment and by a
 * split. Addition and amendment are processes that begin in the list of limits with `begin` and
 * pass from user to user, each finding the task among their own once the one before has handed it
 * on. The limit in force is read from the store after the last of them. The split has no
 * approvers: a dialog changes the limit directly or refuses to.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, input, openTask, said, startClient, TASKS } from './harness';
import { dialog, giveOpinion, handInDocuments, openStep, press, save, stepOf } from './steps';

const client = startClient();

/**
 * A limit that isn't found gives an empty object, so a comparison fails with the missing fields
 * listed.
 */
const limitInForce = (id: string) => client.backend.store.find('limit_credit_info_res', id)?.content.formData ?? {};

/** Begins with the limit of this number. */
async function begin(user: string, limit: string, operation: string): Promise<Page> {
  const page = await client.open({ user, path: '/business/credit/FlowCreate' });
  await page.getByRole('row', { name: limit }).getByRole('checkbox').check();
  await button(page, operation).click();
  return page;
}

/**
 * The users take their turns in the order given, since the next one has the task only after the
 * approval before. Each gets a page of their own.
 */
async function approve(task: RegExp, users: readonly string[]): Promise<void> {
  for (const user of users) {
    const page = await client.open({ user, path: TASKS });
    await openTask(page, task);
    await giveOpinion(page, '同意');
    await press(page, '批准');
  }
}

async function numberContracts(page: Page, number: string): Promise<void> {
  await button(page, '新增').click();
  await page.getByPlaceholder('请输入').filter({ visible: true }).first().fill(number);
  await save(page, '合同编号');
}

// The limit stands at 6,000,000, and 6,500,000 is typed as the new total. The 500,000 between them
// is what the process is about, and it is kept beside the total in the end.
test('an addition asks for what it adds, and the limit is larger by that', async () => {
  // Customer and process may stand in either order in the row of a task, so the pattern allows for
  // both.
  const ADDITION = /苏州澄明.*额度增额流程|额度增额流程.*苏州澄明/;
  const sales = await begin('huangbo', 'L0003', '增额');
  await stepOf(sales, '资料收集方式').waitFor();
  for (const step of ['资料收集方式', '涉及客户']) {
    await openStep(sales, step);
    await save(sales, step);
  }
  await openStep(sales, '额度信息');
  // Factoring amount and total get the same figure, as the whole limit is for factoring.
  for (const amount of ['保理额度', '额度总额']) await sales.getByLabel(amount, { exact: true }).fill('6500000');
  await save(sales, '额度信息');
  await openStep(sales, '授信申请书');
  await sales.getByText('存量客户', { exact: true }).waitFor();
  const row = sales.getByRole('row', { name: '苏州澄明' }).filter({ visible: true }).first();
  // Old amount, addition and new amount, in this order: 6,000,000 + 500,000 = 6,500,000.
  expect(await row.textContent()).toMatch(/6,000,000.00.*500,000.00.*6,500,000.00/);
  await sales.getByLabel('实际控制人', { exact: true }).fill('陆建明');
  await save(sales, '授信申请书');
  await button(sales, '完成此步骤').click();
  // The files of the application are completed without being opened. Waiting for that keeps the
  // next step from starting too early.
  await stepOf(sales, '申请文件').filter({ hasText: '已完成' }).waitFor();
  await openStep(sales, '客户资料选择');
  await save(sales, '客户资料选择');
  await press(sales, '提交');
  await approve(ADDITION, ['zhoumin']);

  const analyst = await client.open({ user: 'lina', path: TASKS });
  await openTask(analyst, ADDITION);
  await openStep(analyst, '额度信息');
  await save(analyst, '额度信息');
  await openStep(analyst, '授信报告');
  await save(analyst, '授信报告');
  await button(analyst, '完成此步骤').click();
  await stepOf(analyst, '报告文件').filter({ hasText: '已完成' }).waitFor();
  await giveOpinion(analyst, '建议增额');
  await press(analyst, '提交');
  // The rest of the way: one more approval, then finance, which saves the limit again before
  // approving, then operations, which number the contracts and complete the process.
  await approve(ADDITION, ['hejun']);
  const finance = await client.open({ user: 'tangli', path: TASKS });
  await openTask(finance, ADDITION);
  await openStep(finance, '额度信息');
  await save(finance, '额度信息');
  await giveOpinion(finance, '同意');
  await press(finance, '批准');
  const operations = await client.open({ user: 'chenjing', path: TASKS });
  await openTask(operations, ADDITION);
  await numberContracts(operations, 'S0013');
  await press(operations, '完成');
  expect(limitInForce('limit3')).toMatchObject({
    totalLimitAmount: 6_500_000,
    applyLimitAmount: 500_000,
    forfaitingAvailableAmount: 3_000_000,
  });
});

test('an amendment changes whom and how long a limit is for, and operations hear of a guarantor who is released', async () => {
  const AMENDMENT = /额度修正流程/;
  const sales = await begin('huangbo', 'L0006', '修正');
  await stepOf(sales, '修正申请').waitFor();
  // Each change ticked here is made in the next step: a guarantor goes, a customer shares the
  // limit, a creditor is added and the end date moves.
  for (const change of ['变更保证', '变更共用客户', '变更卖方', '延长有效期'])
    await sales.getByLabel(change, { exact: true }).check();
  await sales.getByLabel('修正说明').fill('集团内共用额度');
  await save(sales, '修正申请');
  await openStep(sales, '额度修正');
  // Clicked directly instead of through `save`, because this attempt is to be refused: the new end
  // date is still missing.
  await button(sales, '保存').click();
  await sales.getByText('到期日必须晚于修正前').first().waitFor();
  await sales.getByLabel('修正后到期日').fill('2031-06-30');
  await sales.keyboard.press('Enter');
  await sales.getByRole('combobox', { name: '债权人' }).click();
  // Creditors have checkboxes, as there can be several; the customer who shares the limit is
  // picked by radio, one for each row.
  await dialog(sales).getByRole('row', { name: '北京朗川' }).getByRole('checkbox').check();
  await button(dialog(sales), '选择').click();
  await sales.getByRole('row', { name: '孟强' }).getByRole('checkbox').check();
  // Several lists of this step have such buttons. The last 删除 belongs to the guarantors, the first
  // 新增 below to the customers who share the limit.
  await button(sales, '删除').last().click();
  await button(dialog(sales), '删除').click();
  await button(sales, '新增').first().click();
  await sales.locator('.list-inside tbody').getByRole('combobox').first().click();
  await dialog(sales).getByRole('row', { name: '北京朗川' }).getByRole('radio').check();
  await button(dialog(sales), '选择').click();
  // What the price earns is kept with the figures by which it was computed.
  await sales.getByLabel('预估评级').click();
  await sales.getByTitle('9级', { exact: true }).click();
  await button(sales, '测算ROE').click();
  await button(dialog(sales), '是').click();
  await said(sales, '成功获取ROE');
  await save(sales, '额度修正');
  // Whoever shares the limit now hands in documents, too.
  await sales.getByText('营业执照').first().waitFor();
  // The documents go into the store directly, not through the page, so the step can be completed
  // right after.
  handInDocuments(client.backend.store);
  await button(sales, '完成此步骤').click();
  await stepOf(sales, '客户资料').filter({ hasText: '已完成' }).waitFor();
  await press(sales, '提交');
  await approve(AMENDMENT, ['zhoumin']);

  const analyst = await client.open({ user: 'lina', path: TASKS });
  await openTask(analyst, AMENDMENT);
  await openStep(analyst, '额度修正');
  await save(analyst, '额度修正');
  await openStep(analyst, '授信报告');
  await analyst.waitForTimeout(2000);
  await analyst.getByLabel('修正意见').fill('同意共用');
  await save(analyst, '授信报告');
  await button(analyst, '完成此步骤').click();
  await stepOf(analyst, '报告文件').filter({ hasText: '已完成' }).waitFor();
  await giveOpinion(analyst, '建议修正');
  await press(analyst, '提交');
  await approve(AMENDMENT, ['hejun']);
  const operations = await client.open({ user: 'chenjing', path: TASKS });
  await openTask(operations, AMENDMENT);
  await numberContracts(operations, 'S0013');
  await press(operations, '完成');
  // Unlike the addition, the amendment doesn't end with operations: one more approval follows, and
  // the limit is compared after that.
  await approve(AMENDMENT, ['zhaolei']);
  // The new creditor stands behind the one who was there, and the displayed names follow the same
  // order. The total is as it was, since an amendment of this kind moves no amount.
  expect(limitInForce('limit5')).toMatchObject({
    totalLimitAmount: 3_000_000,
    limitEndDate: '2031-06-30',
    creditor: ['cust1007', 'cust1004'],
    creditorDisplay: '上海拓研医疗设备股份有限公司，北京朗川医疗科技有限公司',
    shareCustomers: [{ custId: 'cust1004' }],
    guarantees: [],
  });
});

test('a split that leaves too little for leases is refused, and begins again with what was typed', async () => {
  const page = await client.open({ user: 'huangbo', path: '/business/credit/Split' });
  await page.getByRole('row', { name: 'LM001' }).getByText('拆分').click();
  // Looks for the dialog anew each time, so it also finds the one that opens again after the
  // refusal.
  const part = (name: string) => input(dialog(page), name);
  const split = async (factoring: string, leasing: string) => {
    await part('forfaitingAmountNew').fill(factoring);
    await part('leasingAmountNew').fill(leasing);
    await button(dialog(page), '保存').click();
    await button(dialog(page), '是').click();
  };
  // Leases have used 5,000,000, so 4,000,000 is too little for them. The second try gives them
  // exactly 5,000,000, which is just enough; both tries add up to 10,000,000.
  await split('6000000', '4000000');
  await said(page, /不低于已用额.*5,000,000.00/);
  // Polled, as the dialog needs a moment to come back with its figures. The other amount is there
  // by then and is read once.
  await expect.poll(() => part('leasingAmountNew').inputValue()).toBe('4,000,000.00');
  expect(await part('forfaitingAmountNew').inputValue()).toBe('6,000,000.00');
  await split('5000000', '5000000');
  await said(page, '保存成功，额度已变动');
});
