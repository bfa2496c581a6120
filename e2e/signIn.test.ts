/*
 * Takes users through signing in, losing a session and getting it back, with password, code,
 * pattern and ticket. Windows of one browser share a session by talking over a broadcast channel,
 * so several tests open a second page in the same context and watch what reaches it. A session is
 * made to end by removing the token, setting back the time of last activity or signing in
 * elsewhere; the page finds out with its next request, which ask sends. The backend's store is
 * read or cleared directly where a page can't show what is kept.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, startClient } from './harness';

const client = startClient();

/**
 * Fills in the form without sending it. It can be called again on the same page, as checking a
 * checked box changes nothing.
 */
async function fillIn(page: Page, username: string, password = 'Example-1') {
  await page.getByLabel('账户名', { exact: true }).fill(username);
  await page.getByLabel('密码', { exact: true }).fill(password);
  await page.getByLabel('我已阅读并同意').check();
}

/** Any request will do to find out that the session has ended. */
const ask = (page: Page) =>
  page.evaluate(async () => {
    const { store } = (window as unknown as { application: { store: { dispatch(action: object): unknown } } })
      .application;
    // The request may well be refused, which is the point of it; an error passed on would end the
    // test instead of letting the page react.
    await Promise.resolve(store.dispatch({ type: 'user/getUserRole' })).catch(() => undefined);
  });

test('a wrong password is told beside the field; the right one opens a session for every window', async () => {
  const page = await client.open({ path: '/welcome' });
  await fillIn(page, 'zhangwei', 'wrong');
  await page.keyboard.press('Enter');
  await page.getByText('密码错误！还剩4次机会！').waitFor();

  // Two clicks are one sign-in.
  const signIns: string[] = [];
  // Counting starts after the wrong attempt, so just the requests of the double click are seen.
  page.on('request', (request) => request.url().includes('/user/login') && signIns.push(request.url()));
  await fillIn(page, 'zhangwei');
  await button(page, '登录').dblclick();
  await page.getByText('张伟').first().waitFor();
  expect(signIns).toHaveLength(1);

  await page.reload();
  await page.getByText('张伟').first().waitFor();
  // A page of the same context shares cookies and local storage but has a session storage of its
  // own, so the session has to reach it from there or from the first window.
  const second = await page.context().newPage();
  await second.goto(page.url());
  await second.getByText('张伟').first().waitFor();

  // Signing out in one window ends the other one, too, but asks first when that one, however busy, holds typed text.
  await second.goto(page.url().replace(/#.*/, '#/DemoFormPage'));
  await second.getByRole('textbox').first().fill('未保存');
  // Makes this window answer half a second late, as a busy one would. The original method is kept
  // and called with the channel as this, since it works on no other object.
  await second.evaluate(() => {
    const { postMessage } = BroadcastChannel.prototype;
    BroadcastChannel.prototype.postMessage = function answerLate(word) {
      setTimeout(() => postMessage.call(this, word), 500);
    };
  });
  await page.bringToFront();
  await button(page, '张伟').click();
  await page.getByRole('menuitem', { name: '退出登录' }).click();
  // The question appears although the answer about typed text came late. Agreeing sends the second
  // window to the sign-in page as well.
  await button(page, '放弃并继续').click();
  await second.waitForURL('**/main.html#/user/login*');
});

test('a user of several organisations chooses one, and stays there when the session has to be renewed', async () => {
  const page = await client.open();
  await fillIn(page, 'hejun');
  await client.fail({ path: '^/api/rbac/organization/available', status: 500 });
  await button(page, '登录').click();
  await page.getByRole('alert').getByText('服务器出现错误，请稍后再试').waitFor();
  await client.fail();
  // The password was accepted before the list of organisations failed, so trying again doesn't ask
  // for it a second time.
  await button(page, '重试').click();
  await page.getByLabel('请选择登陆组织').click();
  await page.getByTitle('评审委员会').click();
  await button(page, '确定').click();
  await page.waitForURL('**/main.html#/index');

  // Without the token the next request is refused, and the form to sign in again appears over the
  // open page.
  await page.evaluate(() => sessionStorage.removeItem('currentToken'));
  await ask(page);
  await page.getByLabel('密码', { exact: true }).fill('Example-1');
  await button(page, '登录').click();
  await page.getByText('请登录').waitFor({ state: 'hidden' });
  await page.reload();
  await page.getByText('何军').first().waitFor();
  const session = client.backend.store.find('_session', 'user-hejun')?.content.formData;
  // Nobody was asked for the organisation this time, so the renewed session must have kept the
  // earlier choice.
  expect(session).toMatchObject({ organizationId: 'org-committee' });

  // What is open shows the data of the organisation that was left.
  const go = (path: string) => page.evaluate((hash) => window.location.assign(hash), `#${path}`);
  await go('/welcome');
  await page.getByText('welcome').waitFor();
  await go('/selectCurrentOrganization');
  await page.getByLabel('请选择登陆组织').click();
  await page.getByTitle('评审委员会').last().click();
  await button(page, '确定').click();
  await page.waitForURL('**/main.html#/index');
  expect(await page.getByText('welcome').count()).toBe(0);
});

test('after the idle limit the user signs in again in front of a half-filled form', async () => {
  const page = await client.open({ user: 'admin', path: '/DemoFormPage' });
  const field = page.getByRole('textbox').first();
  await field.fill('half a sentence');
  // Zero is the start of 1970, which lies beyond any idle limit.
  await page.evaluate(() => sessionStorage.setItem('lastActiveTime', '0'));
  // Another user of this browser has signed out in another window.
  await page.evaluate(() => localStorage.setItem('authority', '[]'));
  await ask(page);

  const dialog = page.getByRole('dialog', { name: '请登录' });
  await dialog.getByLabel('密码', { exact: true }).fill('wrong');
  await page.keyboard.press('Enter');
  await dialog.getByText('密码错误！还剩4次机会！').waitFor();
  // Matches only a focused field, so the cursor must be back in the password after the refusal.
  await dialog.locator('input[type=password]:focus').fill('Example-1');
  await button(page, '登录').click();
  await dialog.waitFor({ state: 'hidden' });
  expect(await field.inputValue()).toBe('half a sentence');
  // This page opens although the stored authority was emptied above, so signing in has brought the
  // rights back.
  await page.goto(page.url().replace(/#.*/, '#/forms/widget'));
  await page.getByRole('tab', { name: '控件' }).waitFor();
});

test('a sign-in elsewhere is asked about, and ends the session here', async () => {
  // Two windows of one browser: one without typed text, which is to end at the sign-in page, and
  // one with a half-written form, which is to survive.
  const here = await client.open({ user: 'partner', path: '/welcome' });
  const typing = await here.context().newPage();
  await typing.goto(here.url().replace(/#.*/, '#/DemoFormPage'));
  await typing.getByRole('textbox').first().fill('half a sentence');
  await here.bringToFront();
  const there = await client.open({ phone: true });
  await fillIn(there, 'partner');
  await button(there, '登录').click();
  await there.getByRole('dialog', { name: '您已在其他地点登录，是否继续登录？' }).waitFor();
  await button(there, '确定').click();
  await there.waitForURL('**/main.html#/App/HomePage');

  // The old window isn't told of the other sign-in; it learns of it from the answer to its next
  // request.
  await ask(here);
  await here.getByText('您的账户已在其他地点登录').waitFor();
  await here.waitForURL('**/main.html#/user/login*');
  await button(here, '登录').waitFor();
  expect(await here.getByText('王芳').count()).toBe(0);

  // What was typed stays, and the same user goes on with it.
  await typing.bringToFront();
  // Saving runs into the ended session. Once the notice is dismissed, the password can be given in
  // front of the form.
  await button(typing, '保存').click();
  await button(typing, '知道了').click();
  await typing.getByLabel('密码', { exact: true }).fill('Example-1');
  await button(typing, '登录').click();
  await typing.getByText('请登录').waitFor({ state: 'hidden' });
  expect(await typing.getByRole('textbox').first().inputValue()).toBe('half a sentence');
});

test('a new session counts in every window, the memory of a frozen window in none', async () => {
  const page = await client.open({ user: 'admin', path: '/welcome' });
  const other = await page.context().newPage();
  // A plain script of the same origin: this window can use the channel and the application doesn't
  // run in it, so it sends just what the test tells it to.
  await other.goto(`${client.backend.url}/settings.js`);
  // Opens a session on the backend without a page, which makes the one in the browser outdated.
  const session = await client.backend.startSession('admin');
  const tell = (lastActiveTime: number) =>
    other.evaluate(
      (values) => new BroadcastChannel('session').postMessage({ says: 'session', user: 'user-admin', values }),
      { ...session, lastActiveTime },
    );
  const warning = page.getByText('您的账户已在其他地点登录');
  // The warning counts down to a sign-out, which a busy machine would reach.
  await page.evaluate(() => void Object.assign(window, { setInterval: () => 0 }));
  await ask(page);
  await warning.waitFor();
  // A session that was active just now is taken over, and the warning goes away without a
  // password.
  await tell(Date.now());
  await warning.waitFor({ state: 'hidden' });

  // The same session with an activity time of zero, as a window that slept would remember it. The
  // page must not take itself for idle and drop the token.
  await tell(0);
  await ask(page);
  expect(await page.evaluate(() => sessionStorage.getItem('currentToken'))).toBe(session.currentToken);

  // Told on by a window that wakes up late, an old sign-out would end the next session.
  const heard = other.evaluate(async () => {
    const channel = new BroadcastChannel('session');
    const words: string[] = [];
    channel.onmessage = ({ data }) => words.push(data.says);
    channel.postMessage({ says: 'signed out', user: 'user-admin' });
    await new Promise((passed) => setTimeout(passed, 1000));
    return words;
  });
  await page.waitForURL('**/main.html#/user/login*');
  expect(await heard).not.toContain('signed out');
});

test('without an answer the sign-in page says so and leaves no session', async () => {
  // Removed first, so that finding no session at the end says something about this attempt.
  client.backend.store.remove('_session', ['user-admin']);
  const page = await client.open();
  await fillIn(page, 'admin');
  await client.fail({ path: '^/api/contract/checkAccount', drop: true });
  await button(page, '登录').click();
  await page.getByRole('alert').getByText('您的网络发生异常，无法连接服务器').waitFor();

  // A second fault at a different request of the same sign-in; neither may leave a session in the
  // store or a token in the window.
  await client.fail({ path: '^/api/contract/isAllowLogin', status: 500 });
  await button(page, '登录').click();
  await page.getByRole('alert').getByText('服务器出现错误，请稍后再试').waitFor();
  expect(client.backend.store.find('_session', 'user-admin')).toBeUndefined();
  expect(await page.evaluate(() => sessionStorage.getItem('currentToken'))).toBeNull();
});

test('partners sign in with the code sent to their telephone, also when their session has ended', async () => {
  const signInByCode = async (page: Page) => {
    await page.getByRole('tab', { name: '验证码登录' }).click();
    await button(page, '获取验证码').click();
    await page.getByText('验证码已发送至尾号0018').waitFor();
    // Takes the first six digits in a row from the latest message. The text awaited above makes
    // sure that it has been sent.
    const code = client.backend.sent.at(-1)?.text.match(/\d{6}/)?.[0] ?? '';
    // Requires the code field to have the focus, which the page must have moved there by itself.
    await page.getByRole('textbox', { name: '验证码' }).and(page.locator(':focus')).fill(code);
    await button(page, '登录').click();
  };
  const page = await client.open({ phone: true });
  await fillIn(page, 'BP1001');
  await button(page, '登录').click();
  await page.getByText('请切换登录方式后重试').waitFor();
  await signInByCode(page);
  await page.waitForURL('**/main.html#/App/HomePage');

  await page.evaluate(() => sessionStorage.removeItem('currentToken'));
  await ask(page);
  const opened = page.context().waitForEvent('page');
  await page.getByRole('link', { name: '在新窗口用其他方式登录' }).click();
  const other = await opened;
  // Signing in goes through another window here, and its session has to close the form that waits
  // in the first one.
  await signInByCode(other);
  await button(other, '确定').click();
  await page.getByText('请登录').waitFor({ state: 'hidden' });
});

test('a pattern signs in on a phone, however fast it is drawn', async () => {
  // A session left in the store could bring up the question about a sign-in elsewhere.
  client.backend.store.remove('_session', ['user-admin']);
  const page = await client.open({ phone: true });
  // The script runs at the next load, before the page's own code, hence the reload below. It
  // stands in for the phone's bridge, with a stored pattern that names the three columns drawn
  // later.
  await page.addInitScript(() => {
    const kept = { passwordLocal: '012', quickSignIn: '{ "username": "admin", "password": "Example-1" }' };
    const credentials = { read: async (name: keyof typeof kept) => kept[name] };
    Object.assign(window, { phoneBridge: { credentials, pushClientId: () => '', onBackKey: () => undefined } });
    localStorage.setItem('patternIsSet', 'true');
  });
  await page.reload();
  const pad = await page.getByRole('img', { name: '手势密码' }).boundingBox();
  if (!pad) throw new Error('there is no place to draw');
  const finger = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...columns: number[]) => {
    // Aims at the middle of each column in the top row of a grid of three. On a pad 300 wide that
    // starts at 10, columns 0, 1 and 2 lie at 60, 160 and 260. Without columns the list is empty,
    // as the end of a touch requires.
    const touchPoints = columns.map((at) => ({ x: pad.x + (pad.width * (at + 0.5)) / 3, y: pad.y + pad.height / 6 }));
    return finger.send('Input.dispatchTouchEvent', { type, touchPoints });
  };
  // All four events are sent in order without waiting for replies, so the page gets no time to
  // draw between them.
  await Promise.all([touch('touchStart', 0), touch('touchMove', 1), touch('touchMove', 2), touch('touchEnd')]);
  await page.waitForURL('**/main.html#/App/HomePage');
});

test('a link with a ticket changes the user only where that is wanted', async () => {
  const ticket = async () => {
    const typed = { method: 'POST', body: new URLSearchParams({ username: 'lina', password: 'Example-1' }) };
    // The redirect isn't followed, because the address with the ticket is read from its location
    // header. Each call signs in anew and so fetches its own link.
    const reply = await fetch(`${client.backend.url}/saml2-applogin`, { ...typed, redirect: 'manual' });
    return `${client.backend.url}${reply.headers.get('location')}`;
  };
  const page = await client.open({ user: 'zhoumin', path: '/welcome' });
  await page.goto(await ticket());
  await button(page, '保持登录').click();
  await page.getByText('周敏').first().waitFor();
  await page.goto(await ticket());
  await button(page, '切换账户').click();
  await page.getByText('李娜').first().waitFor();
});

test('an expired password is changed in front of the sign-in form', async () => {
  const page = await client.open();
  await fillIn(page, 'zhangwei');
  // One sign-in gets this answer, which brings up the dialog; the one at the end reaches the
  // backend and proves that the new password counts.
  await client.fail({ path: '^/user/login', status: 200, body: { code: 20016 }, times: 1 });
  await button(page, '登录').click();
  const dialog = page.getByRole('dialog', { name: '修改密码' });
  // The password just typed is carried over, so the user doesn't have to enter it twice.
  expect(await dialog.getByLabel('当前密码').inputValue()).toBe('Example-1');
  await dialog.getByLabel('新密码', { exact: true }).fill('Example-2');
  await dialog.getByLabel('确认新密码').fill('Example-2');
  await dialog.getByRole('button', { name: '修改密码' }).click();
  await dialog.waitFor({ state: 'hidden' });
  await fillIn(page, 'zhangwei', 'Example-2');
  await button(page, '登录').click();
  await page.getByText('张伟').first().waitFor();
});
