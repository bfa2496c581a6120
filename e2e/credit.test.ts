/*
 * Takes two credit processes through all their stations, with a browser page for each employee.
 * The first is a new credit that is sent back once and ends as a released limit and a Word file;
 * the second is a yearly review that also changes the customer's rating. What one person submits
 * is what the next finds among the tasks, so the order of the blocks is the order of the process.
 * Some documents are put straight into the backend's store instead of being made in the browser.
 */
import { readFile } from 'node:fs/promises';
import PizZip from 'pizzip';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, named, openTask, said, startClient, TASKS } from './harness';
import { dialog, giveOpinion, handInDocuments, openStep, press, save, stepOf } from './steps';

const client = startClient();

/** The reports on all ratings, as if they had been filled in in their windows. */
function writeReports(): void {
  // Puts in one file for each rating that exists at the time of the call, linked by `uniqueId`. A
  // rating made later gets none, so this has to follow the saving of the rating.
  const { store } = client.backend;
  for (const { uniqueId } of store.all('customer_rating_info')) {
    store.put('pageoffice_file', { content: { formData: { uniqueId, templateSign: 'QuorlenDistributor' } } });
  }
}

/**
 * Customer and process may stand in either order in the task's text, so both are accepted.
 */
const NEW_CREDIT = /广州云岭.*授信审批流程|授信审批流程.*广州云岭/;

const openCredit = (page: Page) => openTask(page, NEW_CREDIT);

/** The system fills the request, the author adds the words, and a refresh leaves them. */
async function writeRequest(page: Page): Promise<void> {
  const reason = page.getByLabel('申请理由');
  await reason.fill('新增线路需要车辆');
  await page.getByLabel('最长期限').fill('36 months');
  await page.getByLabel('相关性类别').click();
  await page.getByTitle('CatA2', { exact: true }).click();
  await button(page, '保存').click();
  // The category alone isn't enough: saving is refused until a detail that belongs to it is
  // chosen.
  await said(page, '请选择CatA2的具体参数');
  await page.getByLabel('相关性明细').click();
  await page.getByTitle('CatA2.1', { exact: true }).click();
  await button(page, '刷新数据').click();
  // The refresh brings in figures, and the typed reason has to survive it.
  await expect.poll(() => reason.inputValue()).toBe('新增线路需要车辆');
  await page.getByRole('row', { name: '广州云岭' }).getByText('3,000,000.00').first().waitFor();
  await save(page, '授信申请书');
  // What was read anew is to be saved once more.
  await openStep(page, '授信申请书');
  await button(page, '刷新数据').click();
  // A refresh after saving sets the step back to unfinished, which is why it is saved a second
  // time.
  await stepOf(page, '授信申请书').filter({ hasText: '未完成' }).waitFor();
  await save(page, '授信申请书');
  await button(page, '完成此步骤').click();
  await stepOf(page, '申请文件').filter({ hasText: '已完成' }).waitFor();
}

/** What the system knows is there; the analyst adds his words and ticks, which a refresh leaves. */
async function writeReport(page: Page): Promise<void> {
  const contents = page.getByRole('navigation', { name: '目录' }).filter({ visible: true });
  // The contents list marks the sections that still lack words. The mark has to be gone once the
  // four fields are filled and the box is ticked.
  await contents.getByText('待填写').first().waitFor();
  for (const field of ['财务状况', '业务概况', '还款能力', '风险与应对'])
    await page.getByLabel(field).fill(`${field}良好`);
  const recourse = page.getByRole('checkbox', { name: 'company to enter with-recourse forfaiting agreement' });
  await recourse.check();
  await contents.getByText('待填写').waitFor({ state: 'detached' });

  // Makes one source of the report fail, to see that the report can't be saved with a section that
  // wasn't read.
  await client.fail({ path: 'customer_compliance_result', status: 500 });
  await button(page, '刷新数据').click();
  await contents.getByText('读取失败').waitFor();
  await button(page, '保存').last().click();
  await said(page, '请先重新读取：合规检查');
  // Called without arguments it lifts the failure, so the retry below succeeds.
  await client.fail();
  await button(page, '重试').click();
  await contents.getByText('读取失败').waitFor({ state: 'detached' });
  // Words and tick are checked after both the failed and the repeated read, as either might have
  // overwritten them.
  expect(await page.getByLabel('财务状况').inputValue()).toBe('财务状况良好');
  expect(await recourse.isChecked()).toBe(true);
  await save(page, '授信报告');
  await button(page, '完成此步骤').click();
  await stepOf(page, '报告文件').filter({ hasText: '已完成' }).waitFor();
}

test('a new credit goes through all stations, once sent back, and stands among the limits', async () => {
  const sales = await client.open({ user: 'zhangwei', path: '/business/credit/FlowCreate' });
  await button(sales, '新授信').click();
  await dialog(sales).getByRole('row', { name: '广州云岭' }).getByRole('radio').check();
  await dialog(sales).getByRole('button', named('选择')).click();
  await button(sales, '发起流程').click();
  await sales.getByText('授信申请').first().waitFor();
  await button(sales, '保存').click();
  await sales.getByText('额度1').waitFor();
  await sales.getByLabel('融资租赁').check();
  for (const amount of ['额度总额', '本次申请额度', '短融额度']) await sales.getByLabel(amount).fill('3000000');
  await button(sales, '保存').click();
  await writeRequest(sales);
  await sales.getByText('营业执照').first().waitFor();
  // The documents are stored behind the page's back, once their list is shown; completing the step
  // then has to find them.
  handInDocuments(client.backend.store);
  await button(sales, '完成此步骤').click();
  await sales.getByText('未完成').waitFor({ state: 'detached' });
  await press(sales, '提交');

  const head = await client.open({ user: 'zhoumin', path: TASKS });
  await openCredit(head);
  await press(head, '批准');

  const analyst = await client.open({ user: 'lina', path: TASKS });
  await openCredit(analyst);
  await openStep(analyst, '额度信息');
  await save(analyst, '额度信息');
  await openStep(analyst, '授信报告');
  await writeReport(analyst);
  for (const [field, text] of [
    ['还款来源', '票款收入'],
    ['主要风险', '客流下降'],
  ] as const)
    await analyst.getByLabel(field).fill(text);
  await save(analyst, '分析报告');
  await analyst.getByRole('checkbox', { name: '何军' }).waitFor();
  await button(analyst, '完成此步骤').click();
  await giveOpinion(analyst, '建议授信');
  await press(analyst, '提交');

  const officer = await client.open({ user: 'hejun', path: TASKS });
  // Sends the task back to one person. The reason comes first, then the point-to-point button, and
  // last the one who is to get the task next, here the officer himself.
  await openCredit(officer);
  await button(officer, '退回').click();
  await dialog(officer).getByText('李娜').click();
  await dialog(officer).getByLabel('退档意见').fill('请补充车辆清单');
  await dialog(officer).getByRole('button', named('点对点提交')).click();
  await dialog(officer).getByText('何军').click();
  await dialog(officer).getByRole('button', named('确定')).click();
  await officer.getByText('退回成功').waitFor();

  // The analyst's page is still open from before and is used again, and the officer's reason has
  // to be readable there.
  await openCredit(analyst);
  await analyst.getByText('何军退回：请补充车辆清单').waitFor();
  await giveOpinion(analyst, '清单已补充');
  await press(analyst, '提交');
  // The answer goes straight back to the officer, without passing the head a second time.
  await openCredit(officer);
  await openStep(officer, '授信报告');
  await officer.getByText('财务状况良好').waitFor();
  await press(officer, '批准');

  const operations = await client.open({ user: 'chenjing', path: TASKS });
  await openCredit(operations);
  await operations.getByRole('button', { name: '新增' }).filter({ visible: true }).click();
  await operations.getByPlaceholder('请输入').filter({ visible: true }).first().fill('S0012');
  await save(operations, '合同编号');
  await press(operations, '完成');

  // Looks at the limits in the store, since the release is the work of the backend after the last
  // approval.
  const released = client.backend.store.all('limit_credit_info_res').map(({ content }) => content.formData);
  expect(released).toContainEqual(
    expect.objectContaining({
      custId: 'cust1002',
      limitCode: 'L0011',
      totalLimitAmount: 3_000_000,
      availableAmount: 3_000_000,
    }),
  );

  // Whoever looks later reads the request as it was approved.
  const reader = await client.open({ user: 'wangqiang', path: '/business/credit/Documents' });
  const details = button(reader.getByRole('row', { name: '广州云岭' }).first(), '详情');
  // The listener has to be there before the click that starts the download.
  const [file] = await Promise.all([reader.waitForEvent('download'), details.click()]);
  // A .docx file is a zip archive, with its main text in `word/document.xml`. The words, the
  // amount and the applicant's name are looked for in that raw XML.
  const text = new PizZip(await readFile(await file.path())).file('word/document.xml')?.asText();
  for (const part of ['新增线路需要车辆', '3,000,000.00', '张伟']) expect(text).toContain(part);
});

test('a review rates the customer anew, and whoever has the authority approves that', async () => {
  const REVIEW = /北京朗川.*年审审批流程|年审审批流程.*北京朗川/;
  const sales = await client.open({ user: 'huangbo', path: '/business/credit/FlowCreate' });
  await sales.getByRole('row', { name: '北京朗川' }).getByRole('checkbox').check();
  await button(sales, '年审').click();
  await stepOf(sales, '资料收集方式').waitFor();
  // The steps are opened and saved one by one, as the review can be submitted only with its steps
  // done.
  for (const step of ['资料收集方式', '涉及客户', '额度信息']) {
    await openStep(sales, step);
    await save(sales, step);
  }
  await openStep(sales, '客户资料选择');
  await sales.getByRole('row', { name: 'ZL001004' }).filter({ visible: true }).getByRole('checkbox').check();
  await button(sales, '不提供资料').click();
  await save(sales, '客户资料选择');
  await openStep(sales, '年审报告');
  await sales.getByLabel('年审日期').fill('2027-01-01');
  // Enter confirms the typed date; without it the picker may drop the text on losing focus.
  await sales.keyboard.press('Enter');
  await sales.getByLabel('已还期数').fill('2');
  for (const field of ['还款情况', '年审建议']) await sales.getByLabel(field).fill('正常');
  await save(sales, '年审报告');
  await press(sales, '提交');

  const analyst = await client.open({ user: 'lina', path: TASKS });
  await openTask(analyst, REVIEW);
  for (const step of ['年审报告', '额度信息']) {
    await openStep(analyst, step);
    await save(analyst, step);
  }
  await openStep(analyst, '客户评级');
  const row = analyst.getByRole('row', { name: '北京朗川' }).filter({ visible: true });
  await row.getByRole('combobox').first().click();
  await analyst.getByTitle('需要', { exact: true }).click();
  await button(analyst, '保存').last().click();
  // With a new rating marked as needed, the step can't be saved until the rating's own page has
  // been filled in.
  await analyst.getByText('请维护操作页面信息！').waitFor();
  await row.getByRole('checkbox').check();
  await button(analyst, '操作页面').click();
  const rating = dialog(analyst);
  await rating.getByLabel('评级结果').click();
  await analyst.getByTitle('7级', { exact: true }).click();
  await rating.getByLabel('评级审批人').click();
  await analyst.getByTitle('何军', { exact: true }).click();
  await analyst.keyboard.press('Escape');
  await rating.getByLabel('评级说明').fill('经营改善');
  await rating.getByRole('button', named('保存')).click();
  // An earlier message of the same text may still be on the page, so the last one is awaited.
  await analyst.getByText('保存成功').last().waitFor();
  // Comes after the rating is saved, so that its record exists and gets a report too.
  writeReports();
  await rating.locator('.ant-modal-close').click();
  await row.getByText('7级').waitFor();
  await save(analyst, '客户评级');
  await openStep(analyst, '指定审批岗位');
  await analyst.getByRole('row', { name: 'Rating Authority' }).getByRole('checkbox').check();
  await save(analyst, '指定审批岗位');
  await giveOpinion(analyst, '建议维持额度');
  await press(analyst, '提交');

  // The rating is approved first, then the head agrees, and then the first approver opens the same
  // process again for the credit itself.
  const authority = await client.open({ user: 'hejun', path: TASKS });
  await openTask(authority, REVIEW);
  await authority.getByText('Rating Authority Holder').first().waitFor();
  await giveOpinion(authority, '同意评级');
  await press(authority, '批准');
  const head = await client.open({ user: 'zhoumin', path: TASKS });
  await openTask(head, REVIEW);
  await giveOpinion(head, '同意');
  await press(head, '批准');
  await openTask(authority, REVIEW);
  await giveOpinion(authority, '同意');
  await press(authority, '批准');

  const { store } = client.backend;
  const limit = store.all('limit_credit_info_res').find(({ id }) => id === 'limit4')?.content.formData;
  // The limit keeps its id but no longer points to the application it came from, which shows that
  // the review has renewed it.
  expect(limit).toMatchObject({ totalLimitAmount: 1_800_000, applyId: expect.not.stringContaining('apply4') });
  // The store holds the bare "7" for what the page shows as "7级".
  expect(store.all('customer_basic_info').find(({ id }) => id === 'cust1004')?.content.formData.interiorRating).toBe(
    '7',
  );
});
