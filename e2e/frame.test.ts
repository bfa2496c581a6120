/*
 * Walks the frame of the client: its tabs, history, menu, message bell, language switch and phone
 * bar. Most tests open a screen, type or leave something there, move on by hash or click, and come
 * back to see what was kept. One back end, started through `client`, serves the whole file, while
 * `open` gives a fresh browser context, so stored sessions and typed text don't pass from test to
 * test. Steps inside a test depend on their order, because each navigation adds to the tabs and
 * the history that later steps rely on.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, goTo, input, startClient } from './harness';

/**
 * Registers the hooks that start and stop the back end and the browser, so it has to run while the
 * file is collected. `client.backend` has a value once `beforeAll` is through, which means inside
 * a test.
 */
const client = startClient();

/** A screen with fields to type into. */
const SCREEN = '/DemoFormPage';
/**
 * A plain string matches part of a tab's name, ignoring case, so a tab with a longer title is
 * found too.
 */
const tab = (page: Page, name: string) => page.getByRole('tab', { name });

test('a tab keeps what was typed while other tabs, the home page and an exception page are shown', async () => {
  const page = await client.open({ user: 'admin', path: SCREEN });
  const field = page.getByLabel('名称');
  await field.fill('half a sentence');

  await tab(page, '首页').click();
  await page.getByText('管理员', { exact: false }).first().waitFor();
  // Hidden is enough here: screens stay mounted behind the one in front. Whether the value
  // survived is checked once the tab is back.
  await field.waitFor({ state: 'hidden' });
  // Setting the hash navigates within the running document, so the mounted screens and their
  // fields stay in memory.
  await page.evaluate(() => {
    window.location.hash = '/welcome';
  });
  await page.getByText('welcome').waitFor();
  await page.evaluate(() => {
    window.location.hash = '/exception/500';
  });
  await page.getByText('抱歉，服务器出错了。').waitFor();

  // The tab is found by the text typed into the field, so this step also checks that its title
  // follows that field.
  await tab(page, 'half a sentence').click();
  await field.waitFor();
  expect(await field.inputValue()).toBe('half a sentence');
  // The history by now reads form, home, welcome, exception, form. One step back gives the
  // exception page, the second gives welcome.
  await page.goBack();
  await page.goBack();
  await page.getByText('welcome').waitFor();
  await page.getByRole('button', { name: '关闭标签' }).click();
  await page.getByRole('menuitem', { name: '关闭其他' }).click();
  // One of the other tabs holds unsaved text, so closing them asks first. The tab goes after this
  // answer, and welcome stays in front.
  await page.getByRole('button', { name: '放弃并继续' }).click();
  await tab(page, 'half a sentence').waitFor({ state: 'detached' });
  expect(page.url()).toContain('#/welcome');
});

test('the first list comes with few files', async () => {
  const page = await client.open({ user: 'admin' });
  let files: string[] = [];
  // The page before may still be loading, and each icon of the menu comes by itself.
  page.on('framenavigated', () => {
    // Drops what an earlier document asked for, so the count covers the load that `goto` starts
    // below.
    files = [];
  });
  // The lookbehind leaves out addresses with `Outlined-` ahead of the extension:
  // `HomeOutlined-a1.js` isn't counted, `main-a1.js` is.
  page.on('request', (request) => /(?<!Outlined-.*)\.(js|css)$/.test(request.url()) && files.push(request.url()));
  // `?first` makes the address differ before the hash. With a change of hash alone the browser
  // would keep the document and load no scripts anew.
  await page.goto(`${client.backend.url}/main.html?first#/QueryList/demo`);
  await page.getByRole('table').waitFor();
  // Guards the upper limit: if the pattern matched nothing, 0 would pass as fewer than 15.
  expect(files.length).toBeGreaterThan(0);
  expect(files.length).toBeLessThan(15);
});

test('closing a tab asks when it holds what was typed and not saved', async () => {
  const page = await client.open({ user: 'admin', path: '/FormPageByCode?code=exampleCustomer' });
  // The closing button stands beside the element with the tab role, not in it, hence the step up
  // to the parent.
  const close = () => tab(page, '客户档案').locator('..').getByRole('button').click();
  const question = page.getByText('尚未保存的内容将会丢失');
  await page.getByLabel('客户简称').fill('青禾');
  await close();
  await question.waitFor();
  await page.getByRole('button', { name: /返\s*回/ }).click();
  await question.waitFor({ state: 'hidden' });

  await page.getByRole('button', { name: /暂\s*存/ }).click();
  await page.getByText('暂存成功').waitFor();
  // The draft is stored now, so the same click closes the tab without a question. If one came, the
  // wait for the tab to go would time out.
  await close();
  await tab(page, '客户档案').waitFor({ state: 'detached' });
});

test('the button that leads back to a list asks before what was typed goes', async () => {
  const page = await client.open({ user: 'admin', path: '/quotationManage/algTemplateQuery' });
  await page.getByRole('table').first().waitFor();
  await goTo(page, '/quotationManage/algTemplateAdd');
  const field = input(page, 'templateName');
  await field.fill('half a sentence');
  await button(page, '返回').click();
  // The dialog's button for staying has the same name as the one on the page that opened it, so
  // the search is limited to the dialog.
  await button(page.getByRole('dialog'), '返回').click();
  expect(await field.inputValue()).toBe('half a sentence');
  await button(page, '返回').click();
  await button(page, '放弃并继续').click();
  await page.waitForURL(/algTemplateQuery/);
});

test('the tab of a menu entry is the same one after a reload', async () => {
  const page = await client.open({ user: 'admin' });
  const choose = async () => page.getByRole('menuitem', { name: '合同台账' }).click();
  await page.getByRole('menuitem', { name: '示例列表' }).click();
  await choose();
  await tab(page, '合同台账').waitFor();
  await page.reload();
  // The selected menu entry shows that the screen was restored after the reload. Choosing before
  // that could race with it.
  await page.locator('.ant-menu-item-selected', { hasText: '合同台账' }).waitFor();
  await choose();
  // The second choice must lead to the tab that is already there. A duplicate would make the count
  // 3.
  expect(await page.getByRole('tablist').first().getByRole('tab').count()).toBe(2);
});

test('a screen that the network keeps back can be asked for again where it belongs', async () => {
  const page = await client.open({ user: 'admin', path: '/welcome' });
  await page.getByText('welcome').waitFor();
  // The client itself is loaded by now. Going offline earlier would stop the whole page instead of
  // the one screen.
  await page.context().setOffline(true);
  await page.evaluate(() => {
    window.location.hash = '/FormPageByCode?code=exampleCustomer';
  });
  await page.getByText('页面无法显示').waitFor();
  await tab(page, '欢迎').click();
  await page.getByText('welcome').waitFor();
  await tab(page, '单据').click();
  // The failed screen is in front again, and its own button loads it. The hash isn't set a second
  // time.
  await page.context().setOffline(false);
  await page.getByRole('button', { name: /重\s*试/ }).click();
  await page.getByLabel('客户简称').waitFor();
});

test('who has no right to a screen is told so and keeps the open ones', async () => {
  const page = await client.open({ user: 'zhangwei', path: '/welcome' });
  await page.evaluate(() => {
    window.location.hash = '/forms/widget';
  });
  await page.getByText('抱歉，你无权访问该页面。').waitFor();
  await tab(page, '欢迎').click();
  await page.getByText('welcome').waitFor();

  // Without a user no session is stored, so the same kind of address ends at the sign-in page
  // instead of a refusal.
  const stranger = await client.open({ path: SCREEN });
  await stranger.waitForURL('**/main.html#/user/login*');
});

test('messages wait in the header until they are read', async () => {
  const page = await client.open({ user: 'huangbo' });
  const bell = page.getByRole('button', { name: '消息' });
  await bell.locator('.ant-badge-dot').waitFor();
  // The page below asks for news, too.
  await page.getByText('客户资料归档要求').first().waitFor();
  // The fault is used up by one matching request. It is set after the page has shown its news, so
  // that the bell's request meets it and not the page's.
  await client.fail({ path: 'getList', status: 500, times: 1 });
  await bell.click();
  await page
    .locator('.ant-popover')
    .getByRole('button', { name: /重\s*试/ })
    .click();
  await page.getByRole('button', { name: '客户资料待完善' }).click();
  await page.getByText('开票信息尚未发布').waitFor();
  // Each round dismisses the open message and opens the next. With the one opened above that makes
  // three, and the dot goes once the third is open, without another dismissal.
  for (const news of ['融资利率调整通知', '客户资料归档要求']) {
    await page.getByRole('button', { name: /知\s*道\s*了/ }).click();
    await bell.click();
    // The page lists news under the same titles, so the search stays inside the bell's popover.
    await page.locator('.ant-popover').getByRole('button', { name: news }).click();
  }
  await bell.locator('.ant-badge-dot').waitFor({ state: 'detached' });
});

test('the language changes where one stands', async () => {
  const page = await client.open({ user: 'admin', path: '/welcome' });
  // Listening starts before the window opens, otherwise the event could be missed.
  const opened = page.context().waitForEvent('page');
  // The new window gets a copy of this one's `sessionStorage`, and with it the session. `void`
  // keeps the window object from being returned, as it can't be passed out of the page.
  await page.evaluate(() => void window.open(window.location.href));
  const otherWindow = await opened;
  await otherWindow.getByText('welcome').waitFor();
  await page.getByRole('button', { name: '简体中文' }).click();
  await page.getByRole('menuitem', { name: 'English' }).click();
  await tab(page, 'Welcome').waitFor();
  expect(page.url()).toContain('#/welcome');

  // What is open elsewhere doesn't become half English.
  await otherWindow.evaluate(() => {
    window.location.hash = '/exception/500';
  });
  await otherWindow.getByText('抱歉，服务器出错了。').waitFor();
});

test('on a phone the bar leads back and to other screens, which keep what was typed', async () => {
  const page = await client.open({ user: 'admin', phone: true });
  await goTo(page, '/Contract/query');
  await page.getByText('F0001', { exact: true }).waitFor();
  await goTo(page, '/Customer/CustAdd?id=cust1001');
  await input(page, 'custEnglishName').fill('Anhe');
  // On the phone the title is itself a button. It opens a menu of screens, from which the customer
  // form is picked again below.
  const name = (text: string) => page.getByRole('heading', { name: text }).getByRole('button');
  // A locator is resolved anew at each use, so `back` fits whichever screen is visible at that
  // moment.
  const back = page.getByRole('button', { name: '返回' }).filter({ visible: true });
  await back.click();
  await name('合同查询').click();
  await page.getByRole('menuitem', { name: 'ZL001001' }).click();
  expect(await input(page, 'custEnglishName').inputValue()).toBe('Anhe');
  await back.click();
  await name('合同查询').waitFor();
  await back.click();
  await page.getByRole('button', { name: '管理员' }).click();
  await page.getByRole('menuitem', { name: 'English' }).click();
  // The customer form still holds typed text, so changing the language asks here, unlike in the
  // test above, where nothing was typed.
  await page.getByRole('button', { name: '放弃并继续' }).click();
  await page.getByRole('button', { name: 'Home' }).first().waitFor();
});
