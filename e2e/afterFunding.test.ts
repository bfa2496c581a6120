import { expect, test } from 'vitest';
import { button, input, said, startClient } from './harness';

const client = startClient();

test('operations add what a contract has to fulfil after the payment, and take it back', async () => {
  const page = await client.open({ user: 'chenjing', path: '/Contract/afterFunding' });
  const added = () =>
    client.backend.store.find('contract_riskCondition_list', 'conditions3')?.content.formData.newAfterFundingList;
  await button(page, '新增').click();
  await said(page, '请输入单个保理协议编号');
  const code = input(page, 'singleFactorProtocolCode');
  await code.fill('none');
  await button(page, '新增').click();
  await said(page, '请确认单个保理协议编号输入正确');
  await code.fill('F00070003');
  await button(page, '新增').click();
  const dialog = page.getByRole('dialog');
  await dialog.locator('textarea').fill('每月核对回款账户');
  await dialog.locator('[data-field="responsible"] input').fill('陈静');
  await button(dialog, '保存').click();
  const row = page.getByRole('row', { name: '每月核对回款账户' });
  await row.waitFor();
  expect(added()).toHaveLength(2);

  await row.getByRole('button', { name: '更多' }).click();
  await page.getByRole('menuitem', { name: '删除' }).click();
  await page.getByRole('dialog').locator('.ant-btn-primary, .ant-btn-dangerous').last().click();
  await said(page, '删除成功');
  expect(added()).toHaveLength(1);
});
