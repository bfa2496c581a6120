/*
 * Carries two lease projects through their application in the browser. The first has a co-lessee
 * and a guarantor and is refused at each step until the missing piece is there, then passes two
 * more users up to the wait for its meeting. The second concerns the form: nothing is stored while
 * a field is missing, and the leased things must be worth what is financed. Small helpers fill
 * fields, dialogs and workbooks, while the tests read the store to see what the screens have
 * saved. Steps depend on those before them.
 */
import exceljs from 'exceljs';
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, input, named, openTask, said, startClient, TASKS } from './harness';

const client = startClient();

/**
 * Fields of other steps can be in the page under the same name, so only visible ones count.
 */
const field = (page: Page, name: string) => page.locator(`[data-field="${name}"]`).filter({ visible: true });
const step = (page: Page, name: string) => page.locator('article').getByText(name, { exact: true }).first().click();
const finish = (page: Page) => button(page, '完成此步骤').click();
/**
 * The header of a PDF is enough content for an upload here.
 */
const pdf = (name: string) => ({ name, mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });

/** Picks a document in the dialog that a field opens. */
async function pick(page: Page, name: string, row: RegExp): Promise<void> {
  await field(page, name).locator('[role=combobox], button, input').first().click();
  // Dialogs can lie over each other; the last is the one just opened.
  const dialog = page.getByRole('dialog').last();
  await dialog.getByRole('row', { name: row }).locator('input').first().check();
  await button(dialog, '选择').click();
}

async function choose(page: Page, name: string, option: string): Promise<void> {
  await field(page, name).locator('.ant-select').click();
  await page.locator('.ant-select-item-option', { hasText: option }).filter({ visible: true }).click();
}

/** What is financed, for how long. Saving it makes the schedule, which completes the step. */
async function quote(page: Page, principal: string): Promise<void> {
  await input(page, 'principal').fill(principal);
  // 5.7 % over 36 months in both tests; only the principal differs.
  await input(page, 'annualInterestRate').fill('5.7');
  await input(page, 'leasePeriod').fill('36');
  await input(page, 'startDate').fill('2027-04-15');
  await page.keyboard.press('Enter');
  await button(page, '保存').click();
  await said(page, '生成成功');
}

const HEADINGS = ['名称', '型号', '制造商', '数量', '单价'];

/** Brings the items of a package in a workbook. */
async function importItems(dialog: Locator, ...rows: unknown[][]): Promise<void> {
  const book = new exceljs.Workbook();
  book.addWorksheet('清单').addRows([HEADINGS, ...rows]);
  // The listener is set before the click, since the chooser opens at once.
  const chooser = dialog.page().waitForEvent('filechooser');
  await button(dialog, '导入清单').click();
  const mimeType = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';
  const buffer = Buffer.from(await book.xlsx.writeBuffer());
  await (await chooser).setFiles({ name: '清单.xlsx', mimeType, buffer });
}

/** Adds a lease with a package, which is still empty. */
async function lease(page: Page, name: string, worth: string): Promise<Locator> {
  await button(page, '新增').click();
  // Found by its title, because a second dialog for the package opens over it. The locator is
  // returned, and callers go on working in the same dialog, which stays open.
  const dialog = page.getByRole('dialog', { name: '租赁物' });
  await input(dialog, 'leasesName').fill(name);
  await input(dialog, 'totalNetWorth').fill(worth);
  await button(dialog, '保存').click();
  await dialog.getByRole('tab', { name: '租赁物清单' }).click();
  await button(dialog, '新增').click();
  const form = page.getByRole('dialog').last();
  await input(form, 'title').fill(`${name}一包`);
  await button(form, '保存').click();
  return dialog;
}

/** Uploads a file into the row of a document. */
async function hand(page: Page, document: string): Promise<void> {
  const row = page.getByRole('row', { name: new RegExp(document) }).filter({ visible: true });
  // The file goes straight into the row's input, without a chooser; the wait for its name shows
  // that the upload has arrived.
  await row.locator('input[type=file]').setInputFiles(pdf(`${document}.pdf`));
  await row.getByText(`${document}.pdf`).waitFor();
}

/** Presses an operation once all steps are complete. */
async function press(page: Page, name: string): Promise<void> {
  // The steps are saved one after the other, so the last 未完成 may vanish a little later than the
  // click.
  await expect.poll(() => page.getByText('未完成').filter({ visible: true }).count()).toBe(0);
  await page.locator('footer').getByRole('button', named(name)).click();
  await page.getByRole('dialog').getByRole('button', named(name)).click();
  await page.getByText(`${name}成功`).first().waitFor();
}

test('a project with a co-lessee and a guarantor names each document that is missing, up to its meeting', async () => {
  const { store } = client.backend;
  const zhangwei = await client.open({ user: 'zhangwei', path: '/taskguide/flowCreate' });
  await button(zhangwei, '项目审批流程').click();
  await pick(zhangwei, 'custName', /南京安和/);
  await input(zhangwei, 'projectName').fill('康复中心设备直租');
  await field(zhangwei, 'leaseType').locator('input').click();
  await zhangwei.getByTitle('直租').last().click();
  await field(zhangwei, 'isCommonLessee').getByText('是', { exact: true }).click();
  await pick(zhangwei, 'CommonLessee', /苏州安和妇儿/);
  await field(zhangwei, 'guaranteeWay').getByText('保证').click();
  await field(zhangwei, 'subject').locator('textarea').fill('康复训练设备一批');
  await quote(zhangwei, '3000000');

  const dialog = await lease(zhangwei, '康复训练设备', '3000000');
  // 3 × 1,000,000 equals the 3,000,000 that are financed.
  await importItems(dialog, ['步态训练机', 'TY-GT2', '', 3, 1_000_000]);
  await dialog.getByRole('row', { name: /步态训练机/ }).waitFor();
  await dialog.locator('.ant-modal-close').last().click();
  await button(zhangwei, '保存').click();

  // It is for another company of the group, which has a limit.
  await step(zhangwei, '项目信息');
  // The customer is exchanged after the quotation was made, which tests whether the quotation
  // follows.
  await pick(zhangwei, 'custName', /江宁安和/);
  await pick(zhangwei, 'limitId', /L0001/);
  await button(zhangwei, '保存').click();
  // The change reaches the quotation some time after the save, hence the poll.
  await expect.poll(() => store.all('project_quotation_info').at(-1)?.content.formData.custId).toBe('cust1001');
  const project = store.all('project_basic_info').at(-1);
  expect(project?.content.formData).toMatchObject({ projectNo: 'P0012', applyId: 'apply1', limitId: ['limit1'] });
  await step(zhangwei, '担保');

  // The guarantee was chosen but no guarantor is recorded yet, so the step is refused.
  await finish(zhangwei);
  await said(zhangwei, '未录入担保品信息');
  const owner = { subOwnId: 'cust1008', subOwnNum: 'ZL001008', subOwnName: '南京安和医疗集团有限公司' };
  // The guarantor is written into the store directly, tied to the project by its id, and the next
  // attempt succeeds.
  store.put('assets_collateral_info', {
    content: { formData: { projectUniqueId: project?.id, collateralWay: 'guarantee', ...owner } },
  });
  await finish(zhangwei);
  await said(zhangwei, '业务单元已完成');

  await step(zhangwei, '基础合同');
  await input(zhangwei, 'contractName').fill('设备采购意向书');
  // With a file that comes before the save has looked for one, the step would be done already.
  const looked = zhangwei.waitForResponse((one) => /"formData":{"flowID":"\w+"}/.test(one.request().postData() ?? ''));
  await button(zhangwei, '保存').click();
  await looked;
  const inProcess = () => store.all('flow_business_record').at(-1)?.content.formData ?? {};
  // The process record takes up the contract only after the save, and the checks below need it.
  await expect.poll(() => inProcess().basicContractId).toBeTruthy();
  expect(inProcess()).toMatchObject({ projectNo: 'P0012', projectCommitId: project?.commitId, applyId: 'apply1' });
  await field(zhangwei, 'files').locator('input[type=file]').setInputFiles(pdf('意向书.pdf'));
  await field(zhangwei, 'files').getByText('意向书.pdf').first().waitFor();
  await button(zhangwei, '保存').click();

  await step(zhangwei, '各方资料');
  // No list exists for any party yet; the refusal names the customer whose list is missing.
  await finish(zhangwei);
  await said(zhangwei, '请填写客户"江宁安和医院有限公司"下的资料清单');
  let lists = store.all('project_DataList_Info').length;
  // Each tab comes with the documents that its party must hand in; the co-lessee needs two.
  for (const [tab, documents] of [
    ['承租人', ['营业执照']],
    ['共同承租人', ['营业执照', '股东会决议']],
    ['担保人', ['股东会决议']],
  ] as const) {
    // The start of the name is fixed by `^`, as 承租人 would also be found within 共同承租人.
    await zhangwei.getByRole('tab', { name: new RegExp(`^${tab}`) }).click();
    await button(zhangwei, '保存').click();
    // With nothing uploaded, the first missing document is the one that is named.
    await said(zhangwei, `请上传附件"${documents[0]}"`);
    for (const document of documents) {
      await hand(zhangwei, document);
      await zhangwei.getByLabel(`${document} 件数`).filter({ visible: true }).fill('1');
      await zhangwei.getByLabel(`${document} 页数`).filter({ visible: true }).fill('2');
    }
    await button(zhangwei, '保存').click();
    // Each save adds one list. Waiting for the count keeps the next tab from starting before this
    // save is done.
    lists += 1;
    await expect.poll(() => store.all('project_DataList_Info').length).toBe(lists);
  }
  await finish(zhangwei);
  await said(zhangwei, '业务单元完成');

  await step(zhangwei, '资料清单');
  await button(zhangwei, '新增资料').first().click();
  // A document that the template does not ask for can be added by name; its upload does not
  // replace the required ones, as the refusal below shows.
  await zhangwei.getByRole('dialog').getByRole('textbox').fill('付款凭证');
  await button(zhangwei.getByRole('dialog'), '确定').click();
  await hand(zhangwei, '付款凭证');
  await finish(zhangwei);
  await said(zhangwei, '请上传业务资料, 合同下的采购合同');
  await hand(zhangwei, '采购合同');
  await finish(zhangwei);
  // The refusals come one at a time: with the purchase contract there, the next missing document
  // is named, and it lies under another tab.
  await said(zhangwei, '请上传立项资料, 立项依据下的可行性报告');
  await zhangwei.getByRole('tab', { name: '立项资料' }).click();
  await hand(zhangwei, '可行性报告');
  await finish(zhangwei);
  await press(zhangwei, '提交');

  const zhoumin = await client.open({ user: 'zhoumin', path: TASKS });
  await openTask(zhoumin, '项目审批流程');
  // Its limit is used up: that keeps nobody from it, but whoever decides hears so.
  await zhoumin.getByText('额度不足，仅余').filter({ visible: true }).waitFor();
  await agree(zhoumin);
  await press(zhoumin, '批准');

  const lina = await client.open({ user: 'lina', path: TASKS });
  await openTask(lina, '项目审批流程');
  await input(lina, 'worth').fill('3100000');
  await field(lina, 'isLeasable').getByText('是', { exact: true }).click();
  await lina.getByLabel('评审意见').fill('设备通用，易于处置。');
  await button(lina, '保存').click();
  // These fields are filled after the first save, and a second save stores them.
  await field(lina, 'proposal').locator('textarea').fill('同意立项。');
  await field(lina, 'risks').locator('textarea').fill('床位利用率低于预期。');
  await button(lina, '保存').click();
  // What the examination adds was hidden from the applicant.
  await step(lina, '资料清单');
  await finish(lina);
  // The acceptance certificate was not asked for when the applicant completed the same step.
  await said(lina, '请上传业务资料, 合同下的验收单');
  await hand(lina, '验收单');
  await finish(lina);
  await agree(lina);
  await press(lina, '提交');
  await lina.getByText('提交至等待上会').waitFor();
});

test('a project is handed in with its quotation, and with things that are worth the money', async () => {
  const { store } = client.backend;
  const page = await client.open({ user: 'zhangwei', path: '/taskguide/start/projectApproval' });
  await page
    .getByRole('row', { name: /江宁安和/ })
    .locator('input')
    .first()
    .check();
  await button(page, '发起流程').click();
  await input(page, 'projectName').fill('康复设备直租');
  await choose(page, 'leaseType', '直租');
  await field(page, 'guaranteeWay').getByText('信用').click();
  // The subject is still missing, so the form must refuse and mark what needs correction.
  await button(page, '保存').click();
  await page
    .getByText(/项需要修改/)
    .first()
    .waitFor();
  // The last project in the store must not be this one: a refused form leaves no half-made project
  // behind.
  expect(store.all('project_basic_info').at(-1)?.content.formData.projectName).not.toBe('康复设备直租');
  await field(page, 'subject').locator('textarea').fill('康复训练设备');
  // Saving the quotation also stores the project, with the principal as its amount, and ties both
  // by the project's id.
  await quote(page, '3000000');
  const project = store.all('project_basic_info').at(-1);
  expect(project?.content.formData).toMatchObject({ projectName: '康复设备直租', amount: 3_000_000 });
  const quotation = store.all('project_quotation_info').at(-1);
  expect(quotation?.content.formData).toMatchObject({ projectUniqueId: project?.id, principal: 3_000_000 });

  await step(page, '租赁物');
  await button(page, '保存').click();
  await said(page, '租赁物列表不能为空!');
  const dialog = await lease(page, '康复训练设备', '2900000');
  // Limited to this project, since the store may hold items of others.
  const items = () =>
    store.all('assets_lease_item').filter(({ content }) => content.formData.projectUniqueId === project?.id);
  // The second item has the quantity 0. With the headings as row 1 it stands in row 3, and the
  // good item before it is not taken either.
  await importItems(dialog, ['步态训练机', 'TY-GT2', '', 2, 1_000_000], ['康复床', 'HK-R1', '', 0, 10_000]);
  await said(page, '第3行的数量有误');
  expect(items()).toEqual([]);
  // 2 × 1,000,000 + 100 × 10,000 = 3,000,000 in items.
  await importItems(dialog, ['步态训练机', 'TY-GT2', '', 2, 1_000_000], ['康复床', 'HK-R1', '', 100, 10_000]);
  await dialog.getByRole('row', { name: /康复床.*1,000,000\.00/ }).waitFor();
  expect(items()).toHaveLength(2);
  await dialog.locator('.ant-modal-close').last().click();

  await button(page, '保存').click();
  // The items add up to 3,000,000, but the net worth entered for the lease is 2,900,000, and that
  // is the figure compared with the principal.
  await said(page, '租赁物总价值不能小于融资金额！');
  await page
    .getByRole('row', { name: /康复训练设备/ })
    .filter({ visible: true })
    .getByText('康复训练设备')
    .click();
  // Exactly the amount financed is enough, as the rule refuses only less.
  await input(dialog, 'totalNetWorth').fill('3000000');
  await button(dialog, '保存').click();
  await said(page, '保存成功');
  await dialog.locator('.ant-modal-close').last().click();
  await button(page, '保存').click();

  await step(page, '担保');
  // This project rests on credit alone, so the step is completed without any security being
  // entered.
  await finish(page);
  await step(page, '资料清单');
  await hand(page, '可行性报告');
  await finish(page);
  await press(page, '提交');
});

/**
 * A function declaration, so the test further up can use it as well. The last opinion field is the
 * one for the current user's decision.
 */
async function agree(page: Page): Promise<void> {
  await page.getByLabel('意见').last().fill('同意');
  await page.getByRole('radio', { name: '同意', exact: true }).check();
}
