/*
 * Checks the rules on which a sign-in rests: which address comes next, how a ticket is read, which
 * dots a pattern takes in, and when the account kept on a phone is given out. Most functions get
 * plain values; the redirect and the kept account read from the browser, so their tests stub the
 * globals they need. All stubs are taken back after each test, so no test can lean on the store of
 * another.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { keepAccount, keepPattern, provesPattern, storedAccount } from './gesture';
import { withDot } from './PatternPad';
import { redirectTarget } from './passage';
import { nextAddress } from './SsoLanding';
import { ticketIn } from './ticket';

vi.stubGlobal('localStorage', { getItem: () => null, setItem: () => undefined });
afterEach(() => void vi.unstubAllGlobals());

// The path and the old hash are dropped on the way to the user's page. A ticket that holds
// question marks loses the first of them: "a?b?c" goes on as "ab?c".
test.each([
  ['https://x.cn/a/b?ssostr=abc#/old', 'https://x.cn?ssostr=abc#/user/marbex'],
  ['https://x.cn/?ssostr=a?b?c', 'https://x.cn?ssostr=ab?c#/user/marbex'],
  ['https://x.cn/?error_code=7&ssostr=abc', 'unknown user'],
  ['https://x.cn/saml2-applogin?state=1', undefined],
  ['https://x.cn/main.html#/user/sso', 'https://x.cn/saml2-applogin'],
])('the single sign-on landing goes from %s to %s', (address, next) => {
  expect(nextAddress(address, '/saml2-applogin')).toBe(next);
});

// A plus stays a plus, where URLSearchParams would make a space of it. "100%" can't be decoded, so
// it comes back as it stands.
test.each([
  ['?_t=1&ssostr=a%2Bb+c', 'a+b+c'],
  ['?ssostr=100%', '100%'],
  ['?ssostr=', undefined],
  ['?xssostr=1', undefined],
])('the ticket in %s is %s', (search, ticket) => expect(ticketIn(search)).toBe(ticket));

test.each([
  ['https://partner.example/back?x=1', true],
  ['https://partner.example.evil.example/', false],
  ['http://partner.example/', false],
  ['javascript:alert(1)', false],
  ['//partner.example/', false],
  ['/index', false],
])('after the sign-in, "redirect" to %s is followed: %s', (redirect, isFollowed) => {
  // "javascript:" is on the list to show that a script's address isn't followed even then.
  vi.stubGlobal('redirectOrigins', ['https://partner.example', 'javascript:']);
  vi.stubGlobal('window', {
    location: { hash: '', origin: 'https://x.cn', search: `?${new URLSearchParams({ redirect })}` },
    history: { state: { visit: 'v' } },
  });
  expect(redirectTarget()).toBe(isFollowed ? redirect : undefined);
});

test('a pattern takes in the dot that a line passes over, once', () => {
  const at = (dot: number) => ({ x: (dot % 3) * 100 + 50, y: Math.floor(dot / 3) * 100 + 50 });
  const draw = (...dots: number[]) => dots.reduce<number[]>((touched, dot) => withDot(touched, at(dot)), []);
  expect(draw(0, 2)).toEqual([0, 1, 2]);
  // From 8 to 0 the line passes 4, and from 0 to 2 it passes 1; the way back finds both dots
  // touched and adds nothing.
  expect(draw(8, 0, 2, 0)).toEqual([8, 4, 0, 1, 2]);
  expect(draw(1, 0, 2)).toEqual([1, 0, 2]);
  expect(draw(0, 5, 7)).toEqual([0, 5, 7]);
  // This point is the corner between four dots, about 71 from each centre, which is too far to
  // touch one.
  expect(withDot([0], { x: 100, y: 100 })).toEqual([0]);
});

function phoneStore(): void {
  const kept = new Map<string, string>();
  const credentials = {
    read: async (name: string) => kept.get(name),
    write: async (name: string, secret: string) => void kept.set(name, secret),
    remove: async (name: string) => void kept.delete(name),
  };
  vi.stubGlobal('window', { phoneBridge: { credentials } });
  // Bound to the map, since its methods throw when they are called on another object.
  vi.stubGlobal('localStorage', {
    getItem: kept.get.bind(kept),
    setItem: kept.set.bind(kept),
    removeItem: kept.delete.bind(kept),
  });
}

test('a pattern opens the account of who drew it, never that of the next user', async () => {
  phoneStore();
  await keepAccount({ username: 'one', password: 'old' });
  await keepPattern('012');
  await keepAccount({ username: 'one', password: 'new' });
  expect(await storedAccount()).toEqual({ username: 'one', password: 'new' });
  await keepAccount({ username: 'two', password: 'other' });
  expect(await storedAccount()).toBeUndefined();
});

test('a pattern isn’t found by trying: after five wrong ones in a row the password is needed', async () => {
  phoneStore();
  const account = { username: 'one', password: 'secret' };
  await keepAccount(account);
  await keepPattern('012');
  const draw = async (...drawn: string[]) => {
    const answers: boolean[] = [];
    // One after another, as an answer depends on the failures before it.
    for (const one of drawn) answers.push(await provesPattern(one));
    return answers;
  };
  expect(await draw('01', '02', '03', '04', '012')).toEqual([false, false, false, false, true]);
  expect(await storedAccount()).toEqual(account);
  expect(await draw('01', '02', '03', '04', '05', '012')).toEqual(Array(6).fill(false));
  expect(await storedAccount()).toBeUndefined();
});
