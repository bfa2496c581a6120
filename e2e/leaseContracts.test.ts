/*
 * Takes a lease contract through the browser, from the start of its process to its release by the
 * second approver, and compares what the screens say with what the backend stores. The helpers
 * wrap gestures that recur and mostly wait for a visible sign of their effect, so the test can go
 * on directly. The test is one long story in which order matters: the contracts below the main one
 * are made before it is submitted, and the approvers work on what was submitted. Limit and
 * contract are read through functions, because both change while the story runs.
 */
import type { Stored } from '@backend/server/contract';
import { changeInPlace } from '@backend/store/versions';
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, input, named, openTask, said, startClient, TASKS } from './harness';

const client = startClient();

/**
 * Hidden matches don't count, so a field of the same name elsewhere in the page can't be hit while
 * it is out of sight.
 */
const field = (place: Page | Locator, name: string) =>
  place.locator(`[data-field="${name}"]`).filter({ visible: true });
const step = (page: Page, name: string) => page.locator('article').getByText(name, { exact: true }).first().click();
const finish = (page: Page) => button(page, '完成此步骤').click();

/** Picks a document in the dialog that a field opens. */
async function pick(page: Page, place: Page | Locator, name: string, row: RegExp): Promise<void> {
  // What opens the dialog differs with the widget: a combobox, a button or an input, whichever
  // comes first in the field.
  await field(place, name).locator('[role=combobox], button, input').first().click();
  // The field may itself lie in a dialog, as with the purchase contract, so the one opened last is
  // meant.
  const dialog = page.getByRole('dialog').last();
  await dialog.getByRole('row', { name: row }).locator('input').first().check();
  await button(dialog, '选择').click();
}

/** Presses an operation once all steps are complete. */
async function press(page: Page, name: string): Promise<void> {
  // Polled, because a step may lose its mark only some time after the click that completed it.
  await expect.poll(() => page.getByText('未完成').filter({ visible: true }).count()).toBe(0);
  // The operation's name stands both in the footer and in the dialog that confirms it; the two
  // scopes keep the clicks apart.
  await page.locator('footer').getByRole('button', named(name)).click();
  await page.getByRole('dialog').getByRole('button', named(name)).click();
  await page.getByText(`${name}成功`).first().waitFor();
}

/** Uploads a file into the row of a document. */
async function hand(page: Page, document: string): Promise<void> {
  const row = page.getByRole('row', { name: new RegExp(document) }).filter({ visible: true });
  const file = { name: `${document}.pdf`, mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') };
  // The file goes straight to the input, without the browser's chooser. Its name in the row is
  // then the sign that it has arrived.
  await row.locator('input[type=file]').setInputFiles(file);
  await row.getByText(file.name).waitFor();
}

/** Begins a contract of that kind below the main one. */
async function add(page: Page, kind: string): Promise<Locator> {
  await button(page, '新增').click();
  await page.getByRole('dialog').getByRole('combobox').click();
  // Searched in the whole page, since the options of a select needn't lie inside the dialog that
  // holds it.
  await page.getByTitle(kind, { exact: true }).last().click();
  await button(page.getByRole('dialog'), '确定').click();
  const dialog = page.getByRole('dialog', { name: kind });
  await input(dialog, 'accessoryContractName').waitFor();
  return dialog;
}

/** Opens a contract of the list. */
async function open(page: Page, kind: string, how: '编辑' | '查看'): Promise<Locator> {
  await page.getByRole('row', { name: kind }).getByRole('button', { name: how }).click();
  return page.getByRole('dialog', { name: kind });
}

/** The window with the text of a contract, once that says so. */
async function preview(page: Page, contract: Locator, says: string): Promise<Page> {
  // The wait begins before the click. Begun afterwards, it could miss a window that opens at once.
  const opening = page.context().waitForEvent('page');
  await button(contract, '合同预览').click();
  const text = await opening;
  await text.getByText(says).first().waitFor();
  return text;
}

test('an approved project gets its lease contract, with all below it, on what is left of its limit', async () => {
  const { store } = client.backend;
  const limit = () => store.find('limit_credit_info_res', 'limit1')?.content.formData;
  changeInPlace(store, 'limit_credit_info', 'limit1', { totalLimitAmount: 11_000_000, availableAmount: 3_000_000 });
  const zhangwei = await client.open({ user: 'zhangwei', path: '/taskguide/start/leaseContractProcess' });
  await zhangwei
    .getByRole('row', { name: /影像设备直租/ })
    .locator('input')
    .first()
    .check();
  await button(zhangwei, '发起流程').click();
  await pick(zhangwei, zhangwei, 'supplierName', /上海拓研/);
  // One cent more than the 3,000,000 that are available, so the refusal is tested right at its
  // edge.
  await input(zhangwei, 'principal').fill('3000000.01');
  await button(zhangwei, '保存').click();
  await said(zhangwei, '合同金额不可大于项目可用额度');
  await input(zhangwei, 'principal').fill('2500000');
  await button(zhangwei, '保存').click();
  await said(zhangwei, '保存成功');

  await step(zhangwei, '从合同');
  await finish(zhangwei);
  for (const kind of ['买卖', '抵押', '质押', '保证']) await said(zhangwei, `请维护${kind}合同！`);

  const purchase = await add(zhangwei, '买卖合同');
  await pick(zhangwei, purchase, 'traderDisplay', /上海拓研/);
  await input(purchase, 'accessoryContractCount').fill('2500000');
  await button(purchase, '保存').click();
  // The first save is refused for want of the leased things, which are picked next; the second one
  // has to succeed.
  await purchase.getByText('请维护租赁物清单!').waitFor();
  await pick(zhangwei, purchase, 'leaseBasic', /CT/);
  await field(purchase, 'supplementaryAgreement').getByText('是', { exact: true }).click();
  // Locators are looked up anew at each use, so both can be made before their lists hold a row.
  const [agreed, payments] = [field(purchase, 'rateList'), field(purchase, 'payment')];
  await button(agreed, '新增').click();
  await agreed.getByPlaceholder('请输入').fill('卖方负责安装');
  await button(payments, '新增').click();
  await payments.getByPlaceholder('请选择日期').fill('2027-02-01');
  await payments.getByPlaceholder('请选择日期').press('Tab');
  await payments.getByPlaceholder('请输入').first().fill('2500000');
  await button(purchase, '保存').click();
  await said(zhangwei, '保存成功');
  await button(purchase, '取消').click();
  for (const [kind, thing] of [
    ['抵押合同（个人）', /办公用房/],
    ['质押合同（法人）', /应收账款/],
    ['保证合同（法人）', /连带责任/],
    ['保证合同（个人）', /连带责任/],
  ] as const) {
    const dialog = await add(zhangwei, kind);
    await pick(zhangwei, dialog, 'collateralName', thing);
    await button(dialog, '保存').click();
    // The row in the list behind the dialog shows that the contract is stored, so cancelling
    // afterwards merely closes the dialog.
    await expect.poll(() => zhangwei.getByRole('row', { name: kind }).count()).toBe(1);
    await button(dialog, '取消').click();
  }
  // With a contract go the texts that were written for it.
  const isGuarantee = ({ content }: Stored) => /^guarantee/.test(String(content.formData.templateSign));
  const texts = () => store.all('pageoffice_file').filter(isGuarantee);
  const mistake = await open(zhangwei, '保证合同（个人）', '编辑');
  await (await preview(zhangwei, mistake, '保证人')).close();
  // One text for two guarantee contracts: so far only the one just previewed has been written.
  expect(texts()).toHaveLength(1);
  await button(mistake, '取消').click();
  await zhangwei.getByRole('row', { name: '保证合同（个人）' }).getByRole('checkbox').check();
  await button(zhangwei, '删除').click();
  await button(zhangwei.getByRole('dialog'), '删除').click();
  await expect.poll(texts).toEqual([]);

  // The guarantee of the legal person is still there, so each of the four kinds demanded above is
  // present and the step can be completed.
  await finish(zhangwei);
  await said(zhangwei, '业务单元完成');
  await step(zhangwei, '签约资料');
  await finish(zhangwei);
  await said(zhangwei, '请上传企业资料, 主体资格下的营业执照');
  await hand(zhangwei, '营业执照');
  await hand(zhangwei, '审计报告');
  await finish(zhangwei);
  await press(zhangwei, '提交');
  // The amount is taken off at submission, before anybody approves: 3,000,000 - 2,500,000 =
  // 500,000.
  expect(limit()).toMatchObject({ availableAmount: 500_000 });
  const contract = () => store.all('contract_main_info').at(-1)?.content.formData;
  expect(contract()?.ContractCode).toMatch(/^F\d{4}$/);

  const zhaolei = await client.open({ user: 'zhaolei', path: TASKS });
  await openTask(zhaolei, '租赁合同审批流程');
  await step(zhaolei, '从合同');
  const mortgage = await open(zhaolei, '抵押合同（个人）', '编辑');
  await (await preview(zhaolei, mortgage, `${contract()?.ContractCode}M01`)).close();
  await button(mortgage, '取消').click();
  await finish(zhaolei);
  await said(zhaolei, '业务单元完成');
  await agree(zhaolei);
  await press(zhaolei, '批准');

  const gaofei = await client.open({ user: 'gaofei', path: TASKS });
  await openTask(gaofei, '租赁合同审批流程');
  await step(gaofei, '从合同');
  // Nobody has opened this one before: it was written with the others.
  const guarantee = await open(gaofei, '保证合同（法人）', '查看');
  await (await preview(gaofei, guarantee, `${contract()?.ContractCode}G01`)).close();
  await gaofei.keyboard.press('Escape');
  await agree(gaofei);
  await press(gaofei, '批准');
  const released = store.all('contract_main_info_res').at(-1);
  expect(released?.content.formData).toMatchObject({ state: '1', principal: 2_500_000 });
  const code = released?.content.formData.ContractCode;
  // Contracts below other main contracts lie in the same collection, so those of this one are
  // found by its id.
  const below = store
    .all('contract_accessory_info_res')
    .filter(({ content }) => content.formData.mainContractUniqueId === released?.id);
  // Five were added and one was deleted, which leaves four. Each code is that of the main contract
  // with a letter for the kind and a number, and the remaining guarantee has G01.
  expect(below.map(({ content: { formData } }) => [formData.accessoryCode, formData.state])).toEqual(
    ['Z01', 'M01', 'P01', 'G01'].map((ending) => [code + ending, '1']),
  );
  // Still 500,000: the release must not take the amount off a second time.
  expect(limit()).toMatchObject({ availableAmount: 500_000 });
});

/**
 * Gives the opinion without pressing anything in the footer; `press` follows. The exact name
 * matters for the radio, as an answer like 不同意 contains 同意 too.
 */
async function agree(page: Page): Promise<void> {
  await step(page, '岗位意见');
  await page.getByLabel('意见').last().fill('同意');
  await page.getByRole('radio', { name: '同意', exact: true }).check();
}
