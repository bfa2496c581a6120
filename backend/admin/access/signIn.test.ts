/*
 * Runs the sign-in endpoints of a backend over HTTP and checks what each answers. Before each test
 * a new backend starts, and its clock reads the variable `time`, which the tests move forward by
 * hand instead of waiting. Most requests go through `call`; `signIn` and `session` build on it,
 * and `whoIs` shows whether a session still works. Two results have to be kept apart: a refused
 * sign-in mostly comes with HTTP status 200 and a `code` of its own, while a session that has
 * ended gets status 401.
 */
import { startBackend, type TestBackend } from '@backend/testing';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { encipher } from '@/core/cipher';
import type { SessionValues } from '@/core/request/session';

const MINUTE = 60_000;
/**
 * Never set back between tests: a later test begins at the time that the earlier ones reached, so
 * only differences count.
 */
let time = Date.parse('2026-03-10T09:00:00');
let backend: TestBackend;

beforeEach(async () => {
  // A function, not a value: `time += …` within a test reaches the running backend at once.
  backend = await startBackend({ now: () => new Date(time) });
});
afterEach(() => backend.stop());

/**
 * `status` is that of HTTP; the other fields come from the JSON body.
 */
interface Reply {
  status: number;
  code?: number;
  message?: string;
  data?: { session?: SessionValues; remainCount?: number; name?: string };
}

async function call(method: string, path: string, headers: Record<string, string> = {}, body?: object): Promise<Reply> {
  // Without a body `JSON.stringify` gives undefined, which GET needs: fetch throws if a GET
  // carries a body.
  const response = await fetch(backend.url + path, { method, headers, body: JSON.stringify(body) });
  // `status` is spread last, so a field of that name in the body can't hide the HTTP status.
  return { ...((await response.json()) as Omit<Reply, 'status'>), status: response.status };
}

/**
 * Passing undefined as password picks the default, which lets a test give only a token or a query.
 */
const signIn = (username: string, password = 'Example-1', token = '', query = '') =>
  call('POST', `/user/login${query}`, { token }, { username, password: encipher(password, 'local-dev') });

/**
 * Throws when the answer holds no session, so a test stops at the sign-in and not at some later
 * check.
 */
async function session(username: string): Promise<SessionValues> {
  const { data } = await signIn(username);
  if (!data?.session) throw new Error('no session');
  return data.session;
}

const whoIs = ({ currentToken }: SessionValues) => call('GET', '/api/rbac/user/current', { token: currentToken });

test('a session runs out, unless it is renewed in time, and ends with signing out', async () => {
  const first = await session('zhangwei');
  expect((await whoIs(first)).data?.name).toBe('张伟');
  // Swaps the last four characters and keeps the length.
  const forged = { ...first, currentToken: `${first.currentToken.slice(0, -4)}AAAA` };
  expect(await whoIs(forged)).toMatchObject({ status: 401, code: 401 });

  // 29 minutes pass before the renewal and 2 after it. The first session is then 31 minutes old
  // and refused, the second is 2 minutes old and accepted.
  time += 29 * MINUTE;
  // Renewing takes `token` and `refreshToken`, whereas other requests carry `currentToken`.
  const renew = ({ token, refreshToken }: SessionValues) => call('GET', '/user/token', { token, refreshToken });
  const second = (await renew(first)).data?.session as SessionValues;
  time += 2 * MINUTE;
  expect(await whoIs(first)).toMatchObject({ status: 401, code: 401 });
  expect((await whoIs(second)).status).toBe(200);
  // A session token doesn't renew itself.
  expect((await renew({ ...second, token: second.currentToken })).status).toBe(401);

  // Signing out has to end both ways in: `currentToken` stops working, and the pair for renewing
  // does too.
  await call('POST', '/user/logout', { token: second.currentToken });
  expect(await whoIs(second)).toMatchObject({ status: 401, code: 401 });
  expect((await renew(second)).status).toBe(401);
});

test('a second place has to insist, and then ends the first', async () => {
  const office = await session('lina');
  // 401003 is only a question here: the status is 200, and the session at the office goes on.
  expect(await signIn('lina')).toMatchObject({ status: 200, code: 401003 });
  expect((await whoIs(office)).status).toBe(200);
  // The page that holds the session may sign in again.
  expect(await signIn('lina', undefined, office.currentToken)).toMatchObject({ code: 200 });

  // Despite its name, `before` holds the newer session. The office then gets 401003 with status
  // 401, not the plain 401 of a session that ran out.
  const before = (await signIn('lina', undefined, '', '?forceLogin=1')).data?.session as SessionValues;
  expect((await whoIs(before)).status).toBe(200);
  expect(await whoIs(office)).toMatchObject({ status: 401, code: 401003 });
});

test('wrong passwords are counted and lock the account for ten minutes', async () => {
  const attempts = [];
  // Awaited one by one, since the remaining count must fall in order from 4 to 0. The fifth
  // failure changes the code as well.
  for (let n = 0; n < 5; n++) attempts.push(await signIn('admin', 'wrong'));
  expect(attempts.map(({ status, code, data }) => [status, code, data?.remainCount])).toEqual([
    [200, 401001, 4],
    [200, 401001, 3],
    [200, 401001, 2],
    [200, 401001, 1],
    [200, 20009, 0],
  ]);
  // While the lock lasts, even the right password is refused; eleven minutes later it works again.
  expect(await signIn('admin')).toMatchObject({ code: 20008 });
  time += 11 * MINUTE;
  expect(await signIn('admin')).toMatchObject({ code: 200 });
  // The lock leaves the `valid` field of the account as it was.
  expect(backend.store.find('sys_user', 'user-admin')?.content.formData.valid).toBe('1');
});

test('a code sent to the telephone is good for one session', async () => {
  expect((await signIn('BP1001')).code).toBe(50001);
  const code = async () => {
    await call('POST', '/api/contract/sendSecurityCode', {}, { username: 'BP1001', type: 'debtor' });
    // Takes the first six digits in a row from the latest message sent.
    return backend.sent.at(-1)?.text.match(/\d{6}/)?.[0] ?? '';
  };
  const withCode = (securityCode: string, more = {}) =>
    call('POST', `/user/KzvTelLogin?securityCode=${securityCode}`, {}, { username: 'BP1001', ...more });
  const first = await code();
  expect((await withCode(first)).code).toBe(200);
  // The sign-in above spent the code, so the same digits are refused.
  expect((await withCode(first)).code).toBe(401004);
  // Being asked whether to go on doesn't spend the code.
  const second = await code();
  // The session opened with the first code is still there, hence the question. The same code then
  // works with `forceLogin`, sent in the body here and not in the query.
  expect((await withCode(second)).code).toBe(401003);
  expect((await withCode(second, { forceLogin: '1' })).code).toBe(200);
});

test('the identity provider sends back a ticket that signs in once', async () => {
  const typed = (password: string) =>
    fetch(`${backend.url}/saml2-applogin`, {
      method: 'POST',
      redirect: 'manual',
      body: new URLSearchParams({ username: 'lina', password }),
    });
  // A wrong password gives a page with status 200 and no redirect. The right one redirects, and
  // `redirect: 'manual'` keeps fetch from following, so that the ticket can be read from
  // `location`.
  expect((await typed('wrong')).status).toBe(200);
  const ticket = (await typed('Example-1')).headers.get('location')?.match(/ssostr=(\w+)/)?.[1];
  const withTicket = () => call('POST', `/user/login?ssostr=${ticket}`, {}, { username: '', password: '' });
  expect(await withTicket()).toMatchObject({ code: 200, data: { name: '李娜' } });
  expect((await withTicket()).code).toBe(50001);
});

test('an old password is announced, refused and changed without a session', async () => {
  const leasing = backend.store.find('sys_organization', 'org-leasing');
  if (leasing) backend.store.put('sys_organization', { ...leasing, content: { formData: { validPeriod: '30' } } });
  // With 30 days of validity, day 25 leaves 5, which the message must name. Six days more make 31,
  // and the sign-in is refused.
  time += 25 * 24 * 60 * MINUTE;
  expect(await signIn('zhangwei')).toMatchObject({ code: 20017, message: expect.stringContaining('5天') });
  time += 6 * 24 * 60 * MINUTE;
  expect(await signIn('zhangwei')).toMatchObject({ code: 20016 });

  const change = (password: string, next = 'Renewed-2') => {
    const body = {
      username: 'zhangwei',
      password: encipher(password, 'local-dev'),
      newPassword: encipher(next, 'local-dev'),
    };
    return call('PUT', '/user/modifyPassword', {}, body);
  };
  expect((await change('wrong')).code).toBe(401002);
  // One character, digits only, letters only, and the password already in use.
  for (const weak of ['1', '12345678', 'password', 'Example-1'])
    expect((await change('Example-1', weak)).code).toBe(50001);
  expect((await change('Example-1')).code).toBe(200);
  expect((await signIn('zhangwei', 'Renewed-2')).code).toBe(200);
});

test('a changed password ends the sessions of others, and not that of the browser which changed it', async () => {
  const change = (password: string, newPassword: string, token = '') => {
    const body = {
      username: 'lina',
      password: encipher(password, 'local-dev'),
      newPassword: encipher(newPassword, 'local-dev'),
    };
    // With a token the change goes through the route for signed-in users, without one through the
    // open route.
    return call('PUT', token ? '/api/rbac/user/modifyPassword' : '/user/modifyPassword', { token }, body);
  };
  const here = await session('lina');
  // The change sent with the session's own token spares that session; the next one comes without a
  // token and ends it.
  expect((await change('Example-1', 'Renewed-2', here.currentToken)).code).toBe(200);
  expect((await whoIs(here)).status).toBe(200);
  expect((await change('Renewed-2', 'Renewed-3')).code).toBe(200);
  expect((await whoIs(here)).status).toBe(401);
});

test('who isn’t signed in learns nothing of which accounts there are, and sends one message of a kind a minute at most', async () => {
  const wrong = encipher('wrong', 'local-dev');
  const ask = async (username: string) => {
    const names = { username, userName: username };
    const answers: Reply[] = [];
    for (let n = 0; n < 3; n++) answers.push(await call('POST', '/api/contract/getPinRP', {}, names));
    for (let n = 0; n < 3; n++) answers.push(await call('POST', '/api/contract/sendSecurityCode', {}, names));
    answers.push(await call('POST', '/user/KzvTelLogin?securityCode=1', {}, names));
    const passwords = { ...names, password: wrong, newPassword: encipher('Renewed-2', 'local-dev') };
    answers.push(await call('PUT', '/user/modifyPassword', {}, passwords));
    for (let n = 0; n < 4; n++) answers.push(await signIn(username, 'wrong'));
    // Quoted groups of four digits may differ between accounts, so they are masked before whole
    // answers are compared as text.
    return JSON.stringify(answers).replace(/"\d{4}"/g, '"tail"');
  };
  const answers = await ask('zhangwei');
  // One wrong old password and four wrong sign-ins make five failures, enough to bring the count
  // to 0.
  expect(answers).toContain('"remainCount":0');
  expect(await ask('nobody')).toBe(answers);
  expect(await ask('sunli')).toBe(answers);
  // Three names ask three times for each of two kinds: 18 requests, but four messages. `time`
  // stands still here, so all fall within one minute.
  expect(backend.sent).toHaveLength(4);

  const captcha = (mobile: string) => call('POST', '/user/captcha', {}, { mobile });
  expect(await captcha('13800000001')).toEqual(await captcha('13999999999'));
});
