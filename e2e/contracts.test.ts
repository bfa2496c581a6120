/*
 * Follows a contract package from its templates to a finished contract: a template is added, the
 * contracts are generated, one is filled in and saved twice, and the earlier version is brought
 * back. The steps build on each other, and the stored record is read straight from the backend's
 * store beside what the page shows.
 */
import { expect, test } from 'vitest';
import { button, input, said, startClient } from './harness';

const client = startClient();

test('a package draws up its contracts, which are filled in and go back to an earlier version', async () => {
  const page = await client.open({ user: 'chenjing', path: '/Contract/templatePackages' });
  await page
    .getByRole('row', { name: /售后回租/ })
    .getByRole('button', { name: '更多' })
    .click();
  await page.getByRole('menuitem', { name: '模板维护' }).click();
  const templates = page.getByRole('dialog', { name: /模板维护/ });
  await button(templates, '新增').click();
  const added = page.getByRole('dialog', { name: '新增模板' });
  await added.getByRole('combobox', { name: '合同模板' }).click();
  await page.getByTitle('租赁物验收单').click();
  await button(added, '保存').click();
  await templates.getByRole('row', { name: /2 租赁物验收单/ }).waitFor();
  await button(templates, '关闭').last().click();

  await button(page.getByRole('row', { name: /售后回租.*租赁物验收单/ }), '生成合同').click();
  await page.getByRole('textbox', { name: '合同包名称' }).fill('S0002 金陵');
  await button(page.getByRole('dialog'), '生成').click();
  // "0 / 2" in the row shows two contracts, one for each template now in the package, with none
  // done yet.
  await page
    .getByRole('row', { name: /S0002 金陵 0 \/ 2/ })
    .getByRole('button', { name: 'S0002 金陵' })
    .click();
  await page.getByRole('dialog').getByRole('button', { name: '租赁物验收单' }).click();

  // Reads the newest contract record at each call, so that it can be polled; without any record it
  // gives undefined.
  const stored = () => client.backend.store.all('_contract_record').at(-1)?.content.formData;
  await input(page, 'contractNo').fill('S0002');
  await input(page, 'custName').fill('南京公交');
  await button(page, '保存').click();
  await said(page, '保存成功');
  // A wrong name is saved on purpose, so that there is a later version to go back from.
  await input(page, 'custName').fill('写错了');
  await button(page, '保存').click();
  const isSaving = () => page.locator('footer .ant-btn-loading').filter({ visible: true }).count();
  await expect.poll(stored).toMatchObject({ custName: '写错了' });
  // The record can be stored while the button is still loading. The history is opened only when
  // both have settled.
  await expect.poll(isSaving).toBe(0);
  await button(page, '历史版本').click();
  // The second entry of the list is the version before the wrong name, as the value expected below
  // shows.
  await page.getByRole('dialog').getByRole('listitem').nth(1).getByRole('button').click();
  await said(page, '成功切换到版本');
  await expect.poll(() => input(page, 'custName').inputValue()).toBe('南京公交');
  await button(page, '保存').click();
  // Saving after the switch has to leave the earlier name in the store, not just in the form.
  await expect.poll(stored).toMatchObject({ custName: '南京公交' });
});
