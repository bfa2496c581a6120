import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, goTo, named, startClient } from './harness';

const client = startClient();

const dialog = (page: Page) => page.getByRole('dialog');
const save = async (page: Page) => {
  await dialog(page).getByRole('button', named('保存')).click();
  await dialog(page).waitFor({ state: 'detached' });
};
const add = (page: Page) => button(page, '新增').click();
const row = (page: Page, text: string) => page.getByRole('row').filter({ hasText: text, visible: true });
const act = async (page: Page, text: string, operation: string) => {
  await row(page, text).getByRole('button', { name: '更多' }).click();
  await page.getByRole('menuitem', { name: operation }).click();
};
const pick = async (page: Page, label: string, option: string) => {
  await dialog(page).getByLabel(label, { exact: true }).click();
  await page
    .locator('.ant-select-item-option, .ant-select-tree-node-content-wrapper')
    .filter({ hasText: option, visible: true })
    .first()
    .click();
};
/** Gives what is ticked at the left side of a transfer. */
const give = async (page: Page, ...names: string[]) => {
  for (const name of names) {
    const node = dialog(page).locator('.ant-tree-treenode').filter({ hasText: name }).first();
    await node.locator('.ant-tree-checkbox').click();
  }
  await dialog(page).getByRole('button', { name: '分配', exact: true }).click();
};

test('a new user in a new organisation sees the menus, buttons and columns of a new role, and no others', async () => {
  const page = await client.open({ user: 'admin', path: '/auth/organization' });
  await add(page);
  await dialog(page).getByLabel('名称').fill('档案室');
  await pick(page, '上级机构', '总公司');
  await pick(page, '机构类型', '部门');
  await save(page);
  await row(page, '档案室').waitFor();

  await page.getByRole('menuitem', { name: '角色管理' }).click();
  await add(page);
  await dialog(page).getByLabel('角色名称').fill('档案员');
  await dialog(page).getByLabel('角色编码').fill('Archivist');
  await pick(page, '角色类型', '内部角色');
  await pick(page, '数据范围', '本机构');
  await save(page);
  await act(page, 'Archivist', '资源授权');
  await give(page, '用户管理');
  await dialog(page).getByText('权限授权').click();
  // A tick counts for the branch; the right to change users is left out again.
  await give(page, '用户查询', '用户修改');
  await save(page);
  await act(page, 'Archivist', '字段授权');
  await dialog(page).locator('.ant-tree-treenode').filter({ hasText: '手机号' }).locator('.ant-tree-checkbox').click();
  await save(page);

  await page.getByRole('menuitem', { name: '用户管理' }).click();
  await page.locator('.search-tree').filter({ visible: true }).getByText('档案室').click();
  await add(page);
  await dialog(page).getByLabel('账户名').fill('archivist');
  await dialog(page).getByLabel('用户名').fill('林档');
  await dialog(page).getByLabel('手机号').fill('13900000001');
  await dialog(page).getByLabel('密码').fill('Example-1');
  await save(page);
  await act(page, 'archivist', '分配角色');
  await give(page, '档案员');
  await dialog(page).getByRole('button', named('确定')).click();
  await dialog(page).waitFor({ state: 'detached' });

  const own = await client.open({ user: 'archivist', path: '/auth/admin/list' });
  await row(own, 'archivist').waitFor();
  const texts = async (role: 'menuitem' | 'columnheader') =>
    (await own.getByRole(role).filter({ visible: true }).allInnerTexts()).map((text) => text.trim()).filter(Boolean);
  expect(await texts('menuitem')).toEqual(['系统管理', '用户管理']);
  expect(await texts('columnheader')).toEqual(['账户名', '用户名', '邮箱', '用户状态', '创建时间', '排序', '操作']);
  expect(await own.getByRole('row').filter({ visible: true }).count()).toBe(2);
  expect(await button(own, '新增').count()).toBe(1);
  expect(await own.getByText('编辑').count()).toBe(0);

  await goTo(page, '/auth/audit');
  await row(page, '新建组织机构').filter({ hasText: '档案室' }).waitFor();
});

test('who registers can sign in once an administrator has opened the account', async () => {
  const page = await client.open({ path: '/app/accountRegistration' });
  await page.getByLabel('账户名').fill('linxiao');
  await page.getByLabel('姓名').fill('林晓');
  await page.getByLabel('手机号').fill('13911112222');
  await page.getByLabel('密码', { exact: true }).fill('Example-1');
  await page.getByRole('button', named('注册')).click();
  await page.getByText('注册已提交').waitFor();
  await page.getByText('返回登录').click();
  const signIn = async () => {
    await page.getByLabel('账户名', { exact: true }).fill('linxiao');
    await page.getByLabel('密码', { exact: true }).fill('Example-1');
    await page.getByLabel('我已阅读并同意').check();
    await page.getByRole('button', named('登录')).click();
  };
  await signIn();
  await page.getByText('密码错误').waitFor();

  const admin = await client.open({ user: 'admin', path: '/auth/admin/list' });
  await admin.getByRole('button', { name: '注册申请' }).click();
  await dialog(admin).getByText('开通').click();
  await admin.getByLabel('主机构').click();
  await admin.locator('.ant-select-tree-node-content-wrapper').filter({ hasText: '财务部', visible: true }).click();
  await admin.getByRole('button', named('保存')).click();
  await admin.getByText('没有待开通的注册').waitFor();

  await signIn();
  await page.getByText('林晓').first().waitFor();
});
