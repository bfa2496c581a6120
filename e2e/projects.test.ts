import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, input, named, openTask, said, startClient, TASKS } from './harness';

const client = startClient();

const field = (page: Page, name: string) => page.locator(`[data-field="${name}"]`).filter({ visible: true });
const step = (page: Page, name: string) => page.locator('article').getByText(name, { exact: true }).first().click();
const finish = (page: Page) => button(page, '完成此步骤').click();
const pdf = (name: string) => ({ name, mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });

/** Picks a document in the dialog that a field opens. */
async function pick(page: Page, name: string, row: RegExp): Promise<void> {
  await field(page, name).locator('[role=combobox], button, input').first().click();
  const dialog = page.getByRole('dialog').last();
  await dialog.getByRole('row', { name: row }).locator('input').first().check();
  await button(dialog, '选择').click();
}

/** Uploads a file into the row of a document. */
async function hand(page: Page, document: string): Promise<void> {
  const row = page.getByRole('row', { name: new RegExp(document) }).filter({ visible: true });
  await row.locator('input[type=file]').setInputFiles(pdf(`${document}.pdf`));
  await row.getByText(`${document}.pdf`).waitFor();
}

/** Presses an operation once all steps are complete. */
async function press(page: Page, name: string): Promise<void> {
  await expect.poll(() => page.getByText('未完成').filter({ visible: true }).count(), { timeout: 10_000 }).toBe(0);
  await page.locator('footer').getByRole('button', named(name)).click();
  await page.getByRole('dialog').getByRole('button', named(name)).click();
  await page.getByText(`${name}成功`).first().waitFor();
}

test('a project with a co-lessee and a guarantor names each document that is missing, up to its meeting', async () => {
  const { store } = client.backend;
  const zhangwei = await client.open({ user: 'zhangwei', path: '/taskguide/flowCreate' });
  await button(zhangwei, '项目审批流程').click();
  await pick(zhangwei, 'custName', /江宁安和/);
  await input(zhangwei, 'projectName').fill('康复中心设备直租');
  await pick(zhangwei, 'limitId', /L0001/);
  await input(zhangwei, 'amount').fill('3000000');
  await field(zhangwei, 'leaseType').locator('input').click();
  await zhangwei.getByTitle('直租').last().click();
  await field(zhangwei, 'isCommonLessee').getByText('是', { exact: true }).click();
  await pick(zhangwei, 'CommonLessee', /苏州安和妇儿/);
  await field(zhangwei, 'guaranteeWay').getByText('保证').click();
  await field(zhangwei, 'subject').locator('textarea').fill('康复训练设备一批');
  await button(zhangwei, '保存').click();
  await said(zhangwei, '保存成功');
  const project = store.all('project_basic_info').at(-1);
  expect(project?.content.formData).toMatchObject({ projectNo: 'P0012', applyId: 'apply1', limitId: ['limit1'] });

  await finish(zhangwei);
  await said(zhangwei, '未录入担保品信息');
  const owner = { subOwnId: 'cust1008', subOwnNum: 'ZL001008', subOwnName: '南京安和医疗集团有限公司' };
  store.put('assets_collateral_info', {
    content: { formData: { projectUniqueId: project?.id, collateralWay: 'guarantee', ...owner } },
  });
  await finish(zhangwei);
  await said(zhangwei, '业务单元已完成');

  await step(zhangwei, '基础合同');
  await input(zhangwei, 'contractName').fill('设备采购意向书');
  await button(zhangwei, '保存').click();
  const inProcess = () => store.all('flow_business_record').at(-1)?.content.formData ?? {};
  await expect.poll(() => inProcess().basicContractId).toBeTruthy();
  expect(inProcess()).toMatchObject({ projectNo: 'P0012', projectCommitId: project?.commitId, applyId: 'apply1' });
  await field(zhangwei, 'files').locator('input[type=file]').setInputFiles(pdf('意向书.pdf'));
  await field(zhangwei, 'files').getByText('意向书.pdf').first().waitFor();
  await button(zhangwei, '保存').click();

  await step(zhangwei, '各方资料');
  await finish(zhangwei);
  await said(zhangwei, '请填写客户"江宁安和医院有限公司"下的资料清单');
  let lists = store.all('project_DataList_Info').length;
  for (const [tab, documents] of [
    ['承租人', ['营业执照']],
    ['共同承租人', ['营业执照', '股东会决议']],
    ['担保人', ['股东会决议']],
  ] as const) {
    await zhangwei.getByRole('tab', { name: new RegExp(`^${tab}`) }).click();
    await button(zhangwei, '保存').click();
    await said(zhangwei, `请上传附件"${documents[0]}"`);
    for (const document of documents) {
      await hand(zhangwei, document);
      await zhangwei.getByLabel(`${document} 件数`).filter({ visible: true }).fill('1');
      await zhangwei.getByLabel(`${document} 页数`).filter({ visible: true }).fill('2');
    }
    await button(zhangwei, '保存').click();
    lists += 1;
    await expect.poll(() => store.all('project_DataList_Info').length).toBe(lists);
  }
  await finish(zhangwei);
  await said(zhangwei, '业务单元完成');

  await step(zhangwei, '资料清单');
  await finish(zhangwei);
  await said(zhangwei, '请上传业务资料, 合同下的采购合同');
  await hand(zhangwei, '采购合同');
  await finish(zhangwei);
  await said(zhangwei, '请上传立项资料, 立项依据下的可行性报告');
  await zhangwei.getByRole('tab', { name: '立项资料' }).click();
  await hand(zhangwei, '可行性报告');
  await finish(zhangwei);
  await press(zhangwei, '提交');

  const zhoumin = await client.open({ user: 'zhoumin', path: TASKS });
  await openTask(zhoumin, '项目审批流程');
  await agree(zhoumin);
  await press(zhoumin, '批准');

  const lina = await client.open({ user: 'lina', path: TASKS });
  await openTask(lina, '项目审批流程');
  await input(lina, 'worth').fill('3100000');
  await field(lina, 'isLeasable').getByText('是', { exact: true }).click();
  await lina.getByLabel('评审意见').fill('设备通用，易于处置。');
  await button(lina, '保存').click();
  await field(lina, 'proposal').locator('textarea').fill('同意立项。');
  await field(lina, 'risks').locator('textarea').fill('床位利用率低于预期。');
  await button(lina, '保存').click();
  // What the examination adds was hidden from the applicant.
  await step(lina, '资料清单');
  await finish(lina);
  await said(lina, '请上传业务资料, 合同下的验收单');
  await hand(lina, '验收单');
  await finish(lina);
  await agree(lina);
  await press(lina, '提交');
  await lina.getByText('提交至等待上会').waitFor();
}, 120_000);

async function agree(page: Page): Promise<void> {
  await page.getByLabel('意见').last().fill('同意');
  await page.getByRole('radio', { name: '同意', exact: true }).check();
}
