/*
 * Checks the home page as different users meet it: which panels they see, how one panel fails
 * without taking the others along, and how shortcuts, the back key and the gesture password work
 * on a phone. `panel` finds a visible section by its heading, and most steps search within it.
 * Faults are set on the shared back end before the request they are meant for, and `open` clears
 * them when the test ends.
 */
import { expect, test } from 'vitest';
import { button, said, startClient } from './harness';

const client = startClient();

/** What stands below a heading of the home page, with its rows. */
const panel = (page: Awaited<ReturnType<typeof client.open>>, title: string) =>
  page.locator('section section', { has: page.getByRole('heading', { name: title }) }).filter({ visible: true });

/**
 * Each content is the source of a regular expression, not plain text. `南京远途冷链物流有限公司.*95` asks for
 * the company and, somewhere after it, 95.
 */
const FIRST_SCREENS: [user: string, ...panels: [title: string, content: string][]][] = [
  ['zhangwei', ['今日计划', '江宁安和医院有限公司'], ['到期款项', '广州云岭公共交通有限公司'], ['额度', 'L0001']],
  ['wangqiang', ['待核销流水', '待认领'], ['付款失败', '没有失败的付款'], ['到期款项', '南京远途冷链物流有限公司.*95']],
  ['makai', ['到期款项', '南京远途冷链物流有限公司.*397,200.00']],
  ['partner', ['本月还款', '21,600.00'], ['我的额度', '4,500,000.00'], ['我的票据', '12,000.00'], ['电子签章', '注册']],
];

// Vitest spreads each row over the parameters: the first item becomes `user` and fills `%s`, the
// remaining pairs are gathered in `panels`.
test.each(FIRST_SCREENS)('the first screen of %s tells what to do now', async (user, ...panels) => {
  const page = await client.open({ user });
  // The digit makes this wait for the count of tasks, not just for the tab.
  await page.getByRole('tab', { name: /^待办任务 \d/ }).waitFor();
  for (const [title, content] of panels) {
    // The `s` flag lets `.*` run across line breaks, so a name and an amount may stand in
    // different cells or rows.
    await panel(page, title)
      .filter({ hasText: new RegExp(content, 's') })
      .first()
      .waitFor();
  }
});

test('a panel that fails says so in its place, and the work list that was chosen stays', async () => {
  // An answer of another shape must not take the page away either, nor one for the bell in its header.
  const message = { path: '/api/message/', status: 200, body: { code: 200, data: { dataArray: [null] } } };
  // Both faults go into one call, because the next call replaces them. They are set before `open`,
  // since the home page sends its requests while it loads.
  await client.fail({ path: '/home/dues', status: 500 }, message);
  const page = await client.open({ user: 'huangbo' });
  await panel(page, '额度').getByText('L0003').waitFor();
  await panel(page, '到期款项').getByText('读取失败').waitFor();
  // Called without faults, it lifts those that were set, so the retry gets a real answer.
  await client.fail();
  await button(panel(page, '到期款项'), '重试').click();
  await panel(page, '到期款项').getByText('397,200.00').waitFor();

  await page.getByRole('tab', { name: /^在办任务/ }).click();
  await panel(page, '到期款项').getByRole('button', { name: '更多' }).click();
  await page.getByText('借据余额').first().waitFor();
  // Leaving through the panel's link and coming back must not reset the chosen work list to the
  // first tab.
  await page.getByLabel('首页').first().click();
  expect(await page.getByRole('tab', { name: /^在办任务/ }).getAttribute('aria-selected')).toBe('true');
});

test('on a phone tasks and settings stand beside the home page; shortcuts are changed by touch and stay', async () => {
  const page = await client.open({ user: 'zhangwei', phone: true });
  const card = panel(page, '快捷入口');
  await button(card, '编辑').click();
  await card.getByRole('button', { name: '删除: 客户列表' }).click();
  // The removal has to show before the next change to the same card begins.
  await card.getByRole('button', { name: '删除: 客户列表' }).waitFor({ state: 'detached' });
  await button(card, '添加').click();
  await page.getByRole('combobox').filter({ visible: true }).fill('合同查询');
  await page.getByTitle('合同查询', { exact: true }).first().click();
  await button(page, '确定').click();
  await button(card, '合同查询').waitFor();
  await page.reload();
  await button(panel(page, '快捷入口'), '合同查询').waitFor();
  // `count` doesn't wait. The line above makes sure that the card is filled, otherwise an empty
  // one would pass as well.
  expect(await button(panel(page, '快捷入口'), '客户列表').count()).toBe(0);

  await page.getByRole('navigation').getByRole('button', { name: '任务' }).click();
  await page.getByText('请输入查询条件').or(page.getByPlaceholder('请输入查询条件...')).first().waitFor();
  await page.goBack();
  await button(panel(page, '快捷入口'), '编辑').waitFor();
  await page.getByRole('navigation').getByRole('button', { name: '设置' }).click();
  // The server can't be reached: the phone forgets the user all the same.
  await client.fail({ path: '/user/logout', status: 500 });
  await button(page, '退出账号').click();
  await button(page, '确定').click();
  await page.waitForURL('**/user/login*');
  await button(page, '登录').waitFor();
});

test('the back key of a phone closes what lies over the first page before it leaves', async () => {
  const page = await client.open({ user: 'zhangwei', phone: true });
  await button(page, '编辑').click();
  await button(page, '添加').click();
  const dialog = page.getByRole('dialog', { name: '选择页面' });
  await dialog.waitFor();
  // The first step back closes the dialog and leaves the card in editing mode, which is why the
  // button 完成 can still be pressed afterwards.
  await page.goBack();
  await dialog.waitFor({ state: 'hidden' });
  await button(page, '完成').click();
  await page.getByRole('button', { name: '菜单' }).click();
  await page.getByText('客户管理').waitFor();
  await page.goBack();
  await page.getByText('客户管理').waitFor({ state: 'hidden' });
  await page.getByRole('button', { name: '张伟' }).click();
  await page.getByText('修改密码').waitFor();
  await page.goBack();
  await page.getByText('修改密码').waitFor({ state: 'hidden' });
});

test('a new gesture asks for the password first, and later for the present one', async () => {
  const page = await client.open({ user: 'zhangwei', phone: true });
  await page.addInitScript(() => {
    const kept: Record<string, string> = { quickSignIn: '{ "username": "zhangwei", "password": "Example-1" }' };
    const credentials = {
      read: async (name: string) => kept[name],
      write: async (name: string, secret: string) => {
        kept[name] = secret;
      },
    };
    Object.assign(window, { phoneBridge: { credentials, pushClientId: () => '', onBackKey: () => undefined } });
  });
  await page.reload();
  await page.getByRole('navigation').getByRole('button', { name: '设置' }).click();
  const draw = async (...dots: number[]) => {
    const pad = await page.getByRole('img', { name: '手势密码' }).boundingBox();
    if (!pad) throw new Error('there is no place to draw');
    // The centre of a dot on a grid of three by three, numbered by rows from 0. On a pad of 300 by
    // 300, dot 5 is in column 2 and row 1, so it lies 250 from the left and 150 from the top.
    const at = (dot: number) =>
      [pad.x + (pad.width * ((dot % 3) + 0.5)) / 3, pad.y + (pad.height * (Math.floor(dot / 3) + 0.5)) / 3] as const;
    await page.mouse.move(...at(dots[0] ?? 0));
    await page.mouse.down();
    // The first move goes to the dot where the button was pressed, so the stroke includes its
    // starting point.
    for (const dot of dots) await page.mouse.move(...at(dot));
    await page.mouse.up();
  };
  const row = page.getByText('手势密码', { exact: true }).filter({ visible: true });
  await row.click();
  await page.getByLabel('密码', { exact: true }).fill('wrong');
  await button(page, '下一步').click();
  await page.getByText('密码错误').waitFor();
  await page.getByLabel('密码', { exact: true }).fill('Example-1');
  await button(page, '下一步').click();
  await page.getByText('请绘制新的手势密码！').waitFor();
  await draw(0, 1, 2);
  await page.getByText('请再次绘制启动密码！').waitFor();
  await draw(0, 1, 2);
  await said(page, '手势密码设置成功！');

  await row.click();
  await page.getByText('请绘制原手势密码！').waitFor();
  // The present gesture is drawn first to be confirmed. Drawing the same one as the new gesture is
  // then refused.
  await draw(0, 1, 2);
  await page.getByText('请绘制新的手势密码！').waitFor();
  await draw(0, 1, 2);
  await page.getByText('与原手势相同，请重新设置!').waitFor();
});
