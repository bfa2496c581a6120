/*
 * Drives the loose, strict and document calls through the real session and routing code, with
 * `fetch`, the browser's globals, the notices and the store's effects replaced. Before a test
 * runs, `beforeEach` freezes the clock, signs in and returns to "#/". A test then tells `sent`
 * what the server answers, makes its calls and looks at what left, what the caller got and what
 * the user was told. Time moves only when a test advances it, so session limits, silences and
 * countdowns can be checked to the millisecond.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Document, strict } from '@/core/documents';
import { installNotices, type Notices } from '@/core/notices';
import { navigate } from '@/core/routing/navigation';
import { defineModel } from '@/core/store';
import { fetchFile, forcedSignOut, request, SLOW, strictData, strictRequest } from './index';
import { clearSession, keepSession } from './session';

const spied = { notice: vi.fn(), warning: vi.fn(), logoutDirect: vi.fn(), setVisible: vi.fn() };
const sent = vi.fn<(path: string, options: RequestInit) => Promise<Response>>();

const inMemory = () => {
  const values = new Map<string, string>();
  return {
    getItem: (key: string) => values.get(key) ?? null,
    setItem: (key: string, value: string) => void values.set(key, value),
    removeItem: (key: string) => void values.delete(key),
  };
};
/**
 * `exp` counts seconds, while `Date.now()` gives milliseconds. The low six bits of "?" and ">" are
 * 63 and 62, so wherever '??>>' falls in the groups of three bytes, the payload holds a "_" or a
 * "-". Reading it as plain base64 would fail.
 */
const tokenUntil = (seconds: number) =>
  [
    'h',
    Buffer.from(JSON.stringify({ exp: Date.now() / 1000 + seconds, name: '??>>' })).toString('base64url'),
    's',
  ].join('.');
const json = (status: number, body?: unknown) =>
  new Response(body === undefined ? '' : JSON.stringify(body), { status });
/**
 * `timeInterval` is the idle time in milliseconds: a test that advances the clock by more than
 * 1000 without a reply has to sign in again before its next request.
 */
const sessionFor = (seconds: number) => ({
  data: { session: { currentToken: tokenUntil(seconds), token: 't', refreshToken: 'r', timeInterval: 1000 } },
});
const signIn = (seconds = 600) => keepSession(sessionFor(seconds));

// The order matters: the clock must be fake before `signIn` computes an expiry from it, and
// storage and location must exist before the session and the navigation use them.
beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('sessionStorage', inMemory());
  vi.stubGlobal('location', { hash: '' });
  // Navigation ends up in the hash of the stubbed location, where tests read which page the user
  // is on.
  const enter = (_state: unknown, _title: string, href: string) => void Object.assign(location, { hash: href });
  vi.stubGlobal('window', { location, history: { state: null, pushState: enter, replaceState: enter } });
  navigate('/');
  vi.stubGlobal('fetch', sent.mockReset());
  for (const spy of Object.values(spied)) spy.mockReset();
  // `mockReset` has just removed the return value, and `forcedSignOut` needs both functions of the
  // warning to count down and to close it.
  spied.warning.mockReturnValue({ update: vi.fn(), destroy: vi.fn() });
  installNotices({
    message: { open: spied.notice, error: spied.notice },
    notification: { error: spied.notice },
    modal: { warning: spied.warning },
  } as unknown as Notices);
  defineModel('login' as never, { state: {}, reducers: {}, effects: { logoutDirect: spied.logoutDirect } } as never);
  defineModel('global' as never, { state: {}, reducers: {}, effects: { setVisible: spied.setVisible } } as never);
  defineModel('user' as never, { state: { currentUser: { id: 'u' } }, reducers: {}, effects: {} } as never);
  signIn();
});
// The countdown lives in a module object. Left running, its `stop` would make `start` return at
// once in the next test; it is cancelled while the fake timers that own its interval are still in
// place.
afterEach(() => {
  forcedSignOut.cancel();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('only a session within its limits lets a request go', async () => {
  sent.mockImplementation(async () => json(200, { fine: true }));
  // Exactly 1000 ms idle is still within the limit. The reply counts as activity and starts the
  // time anew, so the 1001 ms below are measured from here, not from the sign-in.
  vi.advanceTimersByTime(1000);
  expect(await request('/api/x')).toEqual({ fine: true });
  vi.advanceTimersByTime(1001);
  expect(await request('/api/x')).toBeUndefined();
  await expect(strictRequest('/api/x')).rejects.toMatchObject({ kind: 'session', told: true });
  expect(spied.logoutDirect).toHaveBeenCalledTimes(2);
  expect(sent).toHaveBeenCalledTimes(1);
  // Even without a token a call below "/user" must go out, or nobody could sign in.
  sessionStorage.removeItem('currentToken');
  expect(await request('/user/login')).toEqual({ fine: true });
});

test('requests that find the token old share one renewal and leave with the new token', async () => {
  // With 30 seconds left the token counts as old, unlike the 600 of the usual sign-in.
  signIn(30);
  const renewed = tokenUntil(600);
  sent.mockImplementation(async (path) =>
    path === '/user/token' ? json(200, { data: { session: { currentToken: renewed } } }) : json(200, {}),
  );
  await Promise.all([request('/api/a'), request('/api/b'), request('/api/c')]);
  expect(sent.mock.calls.filter(([path]) => path === '/user/token')).toHaveLength(1);
  expect(sent.mock.calls.at(-1)?.[1].headers).toMatchObject({ token: renewed });
});

test('a renewal that answers after the sign-out brings no session back', async () => {
  signIn(30);
  // The session ends while the renewal is under way. `send` finds another `currentToken` than it
  // started with and doesn't keep the new one; "/api/a" never leaves, so one call is all that is
  // sent.
  sent.mockImplementation(async () => {
    clearSession();
    return json(200, sessionFor(600));
  });
  await expect(strictRequest('/api/a')).rejects.toMatchObject({ kind: 'session', told: true });
  expect(sent).toHaveBeenCalledTimes(1);
  expect(sessionStorage.getItem('currentToken')).toBeNull();
});

// The server's own words win over the general ones for 403. The 422 is missing from
// `failureOfStatus`, so nobody is told and the loose caller gets the raw reply. Of a message in
// two languages, the part before " / " is shown.
test.each([
  [403, { code: 401, message: '该客户由其他同事负责' }, 'forbidden', '该客户由其他同事负责'],
  [404, undefined, 'missing', '请求的内容不存在'],
  [503, undefined, 'server', '服务器出现错误，请稍后再试'],
  [422, { code: 20001, message: '账户名已存在 / This account exists already' }, 'refused', undefined],
])(
  'status %d: the page stays, the strict face rejects, and for the loose one a notice says it',
  async (status, body, kind, notice) => {
    sent.mockImplementation(async () => json(status, body));
    const loose = await request('/api/x');
    expect(loose instanceof Response).toBe(status === 422);
    await expect(strictRequest('/api/x')).rejects.toMatchObject({
      kind,
      told: false,
      ...(body && { message: body.message.split(' / ')[0] }),
    });
    // The strict call adds no notice of its own: the one entry stems from the loose call.
    expect(spied.notice.mock.calls).toEqual(notice ? [[expect.objectContaining({ key: kind, content: notice })]] : []);
    expect(location.hash).toBe('#/');
  },
);

test('no reply gives one notice for all that failed together', async () => {
  sent.mockRejectedValue(new TypeError('offline'));
  await Promise.all([request('/api/x'), request('/api/y')]);
  expect(spied.notice).toHaveBeenCalledWith(expect.objectContaining({ key: 'offline', title: '网络异常' }));
});

test('a request ends after a silent minute, but not while an answer still comes in', async () => {
  const MINUTE = 60_000;
  // This server never answers; the promise settles only through the abort signal that the request
  // brings.
  sent.mockImplementation(
    (_, { signal }) => new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason))),
  );
  // The expectation is attached before the clock moves, so that the rejection already has a
  // handler when it comes.
  const silent = expect(strictRequest('/api/x')).rejects.toMatchObject({ kind: 'silent' });
  const patient = vi.fn();
  void strictRequest('/api/x', SLOW).catch(patient);
  await vi.advanceTimersByTimeAsync(MINUTE);
  await silent;
  expect(patient).not.toHaveBeenCalled();

  // The parts come at 54, 108 and 162 seconds. No gap reaches a minute although the whole takes
  // longer, so the limit must start again with each part.
  const trickle = new ReadableStream({
    async start(controller) {
      for (const part of ['[1', ',2', ']']) {
        await new Promise((go) => setTimeout(go, 0.9 * MINUTE));
        controller.enqueue(new TextEncoder().encode(part));
      }
      controller.close();
    },
  });
  sent.mockImplementation(async () => new Response(trickle));
  // The minute above went past the idle limit of the session.
  signIn();
  const asked = strictRequest('/api/x');
  await vi.advanceTimersByTimeAsync(3 * MINUTE);
  expect(await asked).toEqual([1, 2]);
});

test('a sign-in elsewhere counts down once, and signing in again takes it back', async () => {
  sent.mockImplementation(async () => json(401, { code: 401003 }));
  await Promise.all([request('/api/a'), request('/api/b')]);
  // `routeFailure` doesn't wait for `askForSignIn` to read the body; this lets that finish before
  // the warnings are counted.
  await vi.advanceTimersByTimeAsync(0);
  expect(spied.warning).toHaveBeenCalledTimes(1);
  sent.mockImplementation(async () => json(200, sessionFor(600)));
  await request('/user/login', { method: 'POST' });
  // The countdown takes five seconds. After six the page is still the same, so the sign-in has
  // stopped it and not merely hidden the warning.
  await vi.advanceTimersByTimeAsync(6000);
  expect(location.hash).toBe('#/');
  signIn();
  sent.mockImplementation(async () => json(401, { code: 401003 }));
  await request('/api/a');
  await vi.advanceTimersByTimeAsync(5000);
  expect(spied.warning).toHaveBeenCalledTimes(2);
  expect(location.hash).toBe('#/user/login');
  expect(spied.setVisible).not.toHaveBeenCalled();
});

test('a 401 that does not say why opens no dialog, but the user hears of it', async () => {
  // The body is empty, so reading it as JSON fails and the notice takes its text from the failure.
  sent.mockImplementation(async () => json(401));
  await expect(strictRequest('/api/a')).rejects.toMatchObject({ kind: 'session', told: true });
  await vi.advanceTimersByTimeAsync(0);
  expect(spied.notice).toHaveBeenCalledWith(expect.objectContaining({ content: '登录超时，请重新登录' }));
  expect(spied.setVisible).not.toHaveBeenCalled();
});

test('a late answer to the last session leaves the new one alone', async () => {
  sent.mockImplementation(async () => {
    // The clock stands still, so only another lifetime makes another token: 900 instead of 600.
    // That is how `isLate` sees that the 401 belongs to the session before.
    signIn(900);
    return json(401, { code: 401003 });
  });
  await expect(strictRequest('/api/a')).rejects.toMatchObject({ kind: 'session' });
  // Back to the 600-second token; otherwise signing in for 900 again would give the same token and
  // the answer wouldn't be late.
  signIn();
  await fetchFile('/api/file');
  expect(spied.notice).toHaveBeenCalledExactlyOnceWith('文件下载失败');
  await vi.advanceTimersByTimeAsync(0);
  expect(spied.warning).not.toHaveBeenCalled();
  expect(spied.setVisible).not.toHaveBeenCalled();
});

test('the token never leaves for an address outside the server, nor with a redirect', async () => {
  // Browsers read a backslash as a slash and drop the tab, so the first three would lead to
  // another host just as the full address does.
  for (const path of [
    '//elsewhere.example/x',
    '/\\elsewhere.example',
    '/\t/elsewhere.example',
    'https://elsewhere.example',
  ]) {
    expect(await request(path)).toBeUndefined();
  }
  expect(sent).not.toHaveBeenCalled();
  sent.mockImplementation(async () => json(200));
  await request('/api/x');
  expect(sent.mock.lastCall?.[1]).toMatchObject({ mode: 'same-origin' });
  vi.stubGlobal('nginxAddress', 'https://server.example');
  await request('/api/x');
  expect(sent.mock.lastCall?.[1]).toMatchObject({ redirect: 'error' });
});

const last = () => {
  const [path, options] = sent.mock.calls.at(-1) ?? [];
  return [options?.method, path, options?.body && JSON.parse(String(options.body))];
};

test('the document calls speak the addresses of the server', async () => {
  sent.mockImplementation(async () => json(200, []));
  await Document.getDocuments({
    condition: { a: 1 },
    contentCondition: { quotationCommitId: 'q' },
    collectionName: 'c',
  });
  expect(last()).toEqual([
    'POST',
    '/api/archive/documents/example?collectionName=c',
    { content: { formData: { a: 1 }, quotationCommitId: 'q' } },
  ]);
  await Document.getDocuments({ collectionName: 'c', url: '/api/x/y' });
  expect(last()[1]).toBe('/api/x/y?collectionName=c');
  await Document.release({ collectionName: 'c', commitData: {}, schemaUniqueCode: 's', dataProcessors: ['p1', 'p2'] });
  expect(last()[1]).toBe(
    '/api/sys/document/release?collectionName=c&schemaUniqueCode=s&id=&dataProcessors=p1&dataProcessors=p2',
  );
  await Document.deleteDocuments({ ids: ['a', 'b'], collectionName: 'c' });
  expect(last().slice(0, 2)).toEqual(['DELETE', '/api/sys/documents?ids=a%2Cb&collectionName=c']);
  await Document.getDocumentsByCondition({ payLoad: { collectionName: 'c', searchFactors: [] } });
  expect(last()).toEqual([
    'POST',
    '/api/sys/documents/conditions?collectionName=c',
    { serviceName: 'sys', collectionName: 'c', searchFactors: [] },
  ]);
  await Document.getDocumentsBySchemaCode({
    collectionName: 'c',
    schemaCode: 's',
    pagination: { current: 2, pageSize: 20 },
    bigQuery: true,
    withSum: true,
    mode: 'm',
  });
  expect(last()[1]).toBe(
    '/api/bigquery/archive/data/page/queryWithSum?collectionName=c&schemaCode=s&current=2&pageSize=20&preloadPageCount=1&mode=m',
  );
  const missing = undefined as never;
  // JSON alone would drop the key and leave `$match: {}`, which matches all documents. The missing
  // value has to go as null, while a missing stage is left out.
  await Document.getDocumentByMongoSql({ collectionName: 'c', command: [{ $match: { custId: missing } }, missing] });
  expect(last()[2]).toEqual({ command: [{ $match: { custId: null } }] });
});

test('requests can name their method, and a new document may be empty', async () => {
  sent.mockImplementation(async () => json(200, {}));
  signIn();
  for (const send of [request, request.get, request.post, request.put, request.delete])
    await send('/api/a', { data: 1 });
  await Document.createDocument({ schema: { content: { collectionName: 'a' } }, serviceName: 'customer' });
  expect(sent.mock.calls.map(([, { method = 'GET' }]) => method)).toEqual([
    'GET',
    'GET',
    'POST',
    'PUT',
    'DELETE',
    'POST',
  ]);
  expect(sent.mock.lastCall?.[1].body).toBe('{}');
});

test('documents by id come back in the order asked for', async () => {
  sent.mockImplementation(async () => json(200, [{ uniqueId: 'u1' }, { uniqueId: 'u2' }]));
  const documents = await strict.getDocumentsByIds({ ids: ['u2', 'u1'], collectionName: 'c' });
  expect(documents.map((document) => document.uniqueId)).toEqual(['u2', 'u1']);
});

test('more ids than an address can hold are sent in several requests', async () => {
  // Together the ids have 32,000 characters. The server echoes the `ids` it finds in an address,
  // so a lost, doubled or misplaced one shows in the result.
  const ids = Array.from({ length: 1000 }, (_, n) => `${n}`.padStart(32, '0'));
  sent.mockImplementation(async (path) =>
    json(
      200,
      new URL(path, 'http://x').searchParams.getAll('ids').map((uniqueId) => ({ uniqueId })),
    ),
  );
  const documents = await strict.getDocumentsByIds({ ids, collectionName: 'c' });
  expect(documents.map(({ uniqueId }) => uniqueId)).toEqual(ids);
  expect(Math.max(...sent.mock.calls.map(([path]) => path.length))).toBeLessThan(8000);
});

// Leaving the empty condition out would widen the call to documents nobody meant, up to deleting
// them. The loose call resolves with nothing, the strict ones reject, and no request leaves.
test('a condition without a value asks for nothing and changes nothing', async () => {
  for (const conditionValue of [undefined, ['u1', undefined]]) {
    const payLoad = { collectionName: 'c', searchFactors: [{ conditionKey: 'uniqueId', conditionValue }] };
    expect(await Document.deleteDocumentsByCondition({ payLoad })).toBeUndefined();
  }
  for (const asked of [
    strict.getDocuments({ condition: { custId: undefined }, collectionName: 'c' }),
    strict.historyByCondition({ commitPropertyName: 'quotationCommitId', collectionName: 'c' }),
  ]) {
    await expect(asked).rejects.toMatchObject({ kind: 'refused' });
  }
  expect(sent).not.toHaveBeenCalled();
});

test.each([
  ['an empty answer is an honest "none"', undefined, null],
  ['a refusal in an envelope is a failure', { code: 50001, message: '操作失败' }, 'refused'],
])('strict reads: %s', async (_, body, expected) => {
  sent.mockImplementation(async () => json(200, body));
  const asked = strict.getDocumentById({ id: 'x', serviceName: 'sys', collectionName: 'c' });
  if (expected === null) expect(await asked).toBeNull();
  else await expect(asked).rejects.toMatchObject({ kind: expected, message: '操作失败' });
  // What is an honest "none" for a read is a failure for a creation, which must bring back a
  // document.
  if (expected === null)
    await expect(strict.createDocument({ schema: { content: {} }, content: {}, serviceName: 's' })).rejects.toThrow();
});

test('a refusal inside a successful reply is a failure, also when it brings data', async () => {
  // The status is 200, so only the envelope's `code` tells the refusal; the empty list must not
  // pass for a result.
  sent.mockImplementation(async () => json(200, { code: 20005, message: 'taken', data: [] }));
  await expect(strictData('/api/x')).rejects.toMatchObject({ kind: 'refused', code: 20005 });
});
