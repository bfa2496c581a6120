/*
 * Follows one announcement from its author to a reader. The administrator first tries to publish
 * an empty form, then completes and publishes it; a second user, whose page is opened after that,
 * finds it as new, reads it and no longer has it among the new ones.
 */
import { expect, test } from 'vitest';
import { button, said, startClient } from './harness';

const client = startClient();

test('a message is written, published and read', async () => {
  const page = await client.open({ user: 'admin', path: '/Message/management' });
  await page.getByText('公司公告').filter({ visible: true }).last().click();
  await page.getByText('融资利率调整通知').first().waitFor();
  await button(page, '新增').click();
  const dialog = page.getByRole('dialog');
  // Nothing is filled in yet, so this press must bring the request for a folder and leave the
  // dialog open.
  await button(dialog, '发布').click();
  await dialog.getByText('请选择消息目录').waitFor();
  await dialog.getByLabel('标题', { exact: true }).first().fill('清明节放假安排');
  await dialog.locator('.ant-select').first().click();
  // The folder is a child in the tree, so its parent has to be unfolded before it can be clicked.
  await page.locator('.ant-select-tree-switcher').first().click();
  await page.getByText('放假安排', { exact: true }).last().click();
  await dialog.locator('[contenteditable]').first().click();
  await page.keyboard.type('4月4日至6日放假');
  await button(dialog, '发布').click();
  await said(page, '消息发送成功');
  await page.getByRole('row', { name: /清明节放假安排.*已发布/ }).waitFor();

  const reader = await client.open({ user: 'lina' });
  // Either form of the button's name will do; `first` keeps the click from failing when both
  // match.
  const news = button(reader, '清明节放假安排')
    .or(reader.getByRole('button', { name: /^清明节放假安排/ }))
    .first();
  await news.click();
  await reader.getByText('4月4日至6日放假').waitFor();
  await reader.keyboard.press('Escape');
  await reader.locator('[data-new]', { hasText: '清明节放假安排' }).waitFor({ state: 'detached' });
  await button(reader, '消息').click();
  // Another message has to be in the list before the count: a list that is still empty would give
  // 0 as well.
  await reader.getByText('客户资料归档要求').last().waitFor();
  expect(await reader.locator('.ant-popover', { hasText: '清明节放假安排' }).count()).toBe(0);
});
