import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, input, named, openTask, said, startClient, TASKS } from './harness';

const client = startClient();

const press = async (page: Page, name: string) => {
  await page.locator('footer').getByRole('button', named(name)).click();
  await page.getByRole('dialog').getByRole('button', named(name)).click();
  await page.getByText(`${name}成功`).waitFor();
};
const open = async (user: string) => {
  const page = await client.open({ user, path: TASKS });
  await openTask(page, /江宁安和.*贷后变更/);
  return page;
};
const upload = async (page: Page, name: string) => {
  const file = { name, mimeType: 'text/plain', buffer: Buffer.from('已签署') };
  await page.getByRole('dialog').locator('input[type=file]').setInputFiles(file);
  await page.getByRole('dialog').getByText(name.replace('.txt', '')).first().waitFor();
  await page.keyboard.press('Escape');
};
const listOfLimit = () =>
  client.backend.store.find('contract_accessory_list_res', 'accessorylist1')?.content.formData.contractList;

test('a loan gets more time: its customer signs anew, and so does a guarantor, for the limit', async () => {
  const sales = await client.open({ user: 'zhangwei', path: '/business/credit/PostLoanAmendment' });
  await sales.getByRole('row', { name: '江宁安和' }).getByRole('radio').check();
  await button(sales, '发起流程').click();
  await openTask(sales, /江宁安和.*贷后变更/);
  await sales.getByLabel('申请说明').fill('设备验收推迟');
  await sales.getByRole('checkbox', { name: '展期' }).check();
  await sales.getByRole('checkbox', { name: '提前还款' }).uncheck();
  const day = sales.getByLabel(/展期后到期日/);
  await day.fill('2099-06-30');
  await day.press('Enter');
  await sales.getByRole('checkbox', { name: 'FK0001' }).check();
  await button(sales, '保存').click();
  await said(sales, '保存成功');

  await sales.getByText('变更合同', { exact: true }).click();
  const agreement = sales.getByRole('row', { name: /F0001.*修订协议.*江宁安和/ });
  await agreement.waitFor();
  await button(sales, '新增合同').click();
  await sales.getByRole('dialog').getByRole('combobox').click();
  await sales.getByTitle('保证 南京安和医疗集团有限公司').click();
  await button(sales.getByRole('dialog'), '新增').click();
  await input(sales, 'guaranteeAmount').fill('8000000');
  await input(sales, 'signContractAddress').fill('南京市建邺区');
  await button(sales.getByRole('dialog'), '保存').click();
  await sales.getByRole('row', { name: /担保书.*南京安和.*合同文件/ }).waitFor();
  await button(sales, '保存').click();
  await sales.getByText('已完成').nth(1).waitFor();
  await button(sales, '提交').click();
  await sales.getByText('请上传修订协议的附件！').waitFor();
  await button(sales, '知道了').click();
  await button(agreement, '合同文件').click();
  await upload(sales, '展期协议.txt');
  await press(sales, '提交');

  for (const user of ['zhoumin', 'gaofei']) {
    const page = await open(user);
    await page.getByText('变更合同', { exact: true }).click();
    await page.getByRole('row', { name: /F0001G\d\d.*南京安和/ }).waitFor();
    await page.getByRole('radio', { name: '同意', exact: true }).check();
    await page.getByLabel('意见').last().fill('同意');
    await press(page, '批准');
  }
  expect(listOfLimit()).toHaveLength(4);

  const seals = await open('chenjing');
  const guarantee = seals.getByRole('row', { name: /南京安和/ }).filter({ visible: true });
  await button(guarantee, '合同预览').click();
  await guarantee.getByText('盖章版合同').waitFor();
  await button(seals, '保存').click();
  await seals.getByRole('radio', { name: '同意', exact: true }).check();
  await button(guarantee, '盖章文件').click();
  await upload(seals, '保证合同.txt');
  await press(seals, '提交');
  expect(listOfLimit()).toMatchObject([{}, {}, {}, {}, { trader: 'cust1008', guaranteeAmount: 8_000_000 }]);
});
