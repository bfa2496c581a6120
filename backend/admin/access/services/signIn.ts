/** Signing in and out, and what the sign-in page asks before anybody is signed in. */
import { describeUser, findRecord, findUser, organizationsOf, recordsOf, type User } from '@backend/server/access';
import {
  accountOf,
  type Channel,
  dropCode,
  hasCode,
  hasFreshCode,
  isStranger,
  makeCode,
  setPassword,
  type Verdict,
  verify,
} from '@backend/server/accounts';
import { bodyOf, result, unprocessable } from '@backend/server/calls';
import { type Call, ok, type Routes } from '@backend/server/contract';
import { decipher } from '@/core/cipher';
import { paths } from '@/core/paths';
import { noteSignIn } from '../operations';
import { weaknessOf } from '../passwords';
import { holderOf, spend } from './identityProvider';

/**
 * Passwords and codes go through `admit`, which verifies them and then calls `start`; a single
 * sign-on ticket goes to `start` directly. Only `start` opens a session. The routes used before
 * signing in find their user with `typedUser`, those used afterwards by the name in `call.user`.
 */
export const routes: Routes = {
  'POST /user/login': signIn,
  'POST /user/KzvTelLogin': (call) => admit(call, typedUser(call), call.query.get('securityCode') ?? '', 'code'),
  'GET /user/token': ({ headers, internals }) =>
    ok({ session: internals.sessions.renew(text(headers.token), text(headers.refreshtoken)) }),
  'PUT /user/modifyPassword': (call) => changePassword(call, typedUser(call)),
  'PUT /api/rbac/user/modifyPassword': async (call) => {
    const user = findUser(call.internals.store, call.user.username);
    return user ? changePassword(call, user) : result('SC_USERNAMEERROR');
  },
  [`POST ${paths.logout}`]: ({ user, internals }: Call) => {
    internals.sessions.end(user.id);
    return ok();
  },

  'GET /api/contract/staffLoginSwitch': () => ok('1'),
  'POST /api/contract/checkAccount': (call) => ok(String(signsInByTelephone(typedUser(call)))),
  'POST /api/contract/isAllowLogin': (call) =>
    String(bodyOf(call).debtor === 'true' || !signsInByTelephone(typedUser(call))),
  'POST /api/contract/sendSecurityCode': (call) => {
    const user = typedUser(call);
    sendCode(call, user, 'telno', '验证码');
    // Only the last four digits go back, enough to recognise the telephone without telling it.
    return ok(user.telno?.slice(-4));
  },
  'POST /api/contract/getPinRP': (call) => {
    const user = typedUser(call);
    const isWaiting = hasCode(call.internals.store, user.id, call.now());
    // A PIN that still waits stays good, and no second one is made; the answer "401" says so.
    if (!isWaiting) sendCode(call, user, 'email', 'PIN');
    return ok({ code: isWaiting ? '401' : '200' });
  },
  [`POST ${paths.getPIN}`]: (call: Call) => {
    const user = findUser(call.internals.store, call.user.username);
    return { code: user ? mailPin(call, user) : '400' };
  },
  [`POST ${paths.getCaptcha}`]: (call: Call) => {
    const { mobile } = bodyOf(call);
    // The check that `telno` isn't empty matters: without it, a request that lacks `mobile` would
    // match the first user who has no telephone, as undefined equals undefined. The answer is the
    // same whether or not a user was found.
    const user = recordsOf(call.internals.store, 'sys_user').find(({ telno }) => telno && telno === mobile);
    if (user) sendCode(call, user, 'telno', '验证码');
    return ok();
  },
  // The server locks accounts itself; nobody may lock another's without signing in.
  'PUT /api/contract/invalidByUsername': () => ok(),
};

export const callers = 'everybody';

/**
 * These are the routes that work without a session. The ones left out, logging out, `getPIN` and
 * the change of password under /api/rbac, read `call.user`, so a route that needs it doesn't
 * belong in this list.
 */
export const open = [
  'POST /user/login',
  'POST /user/KzvTelLogin',
  'GET /user/token',
  'PUT /user/modifyPassword',
  'GET /api/contract/staffLoginSwitch',
  'POST /api/contract/checkAccount',
  'POST /api/contract/isAllowLogin',
  'POST /api/contract/sendSecurityCode',
  'POST /api/contract/getPinRP',
  `POST ${paths.getCaptcha}`,
  'PUT /api/contract/invalidByUsername',
];

/**
 * A ticket in the query takes precedence over a typed name and password, which are then not looked
 * at.
 */
function signIn(call: Call): unknown {
  const { store } = call.internals;
  const ticket = call.query.get('ssostr');
  if (ticket) {
    const user = findRecord(store, 'sys_user', holderOf(store, ticket, call.now()) ?? '');
    if (!user)
      return result(
        'FAILURE',
        undefined,
        '单点登录已过期，请重新登录 / The single sign-on has expired, please sign in again',
      );
    // The ticket is handed on as a callback instead of being spent here, because `start` may first
    // ask whether to end a session elsewhere, and the second call needs the same ticket.
    return start(call, user, { result: 'SUCCESS' }, () => spend(store, ticket));
  }
  const user = typedUser(call);
  // Who signs in by telephone is turned away before the password is even verified.
  if (signsInByTelephone(user)) return result('FAILURE', undefined, '没有权限使用密码登录，请联系管理员！');
  // "either" lets a code that was sent be typed in the place of the password.
  return admit(call, user, decipherSecret(call, bodyOf(call).password), 'either');
}

async function admit(call: Call, user: User, secret: string, accept: 'code' | 'either'): Promise<unknown> {
  const verdict = await verify(call.internals.store, user, secret, { now: call.now(), accept });
  const isRight = verdict.result === 'SUCCESS' || verdict.result === 'PASSWORD_WILL_EXPIRED';
  if (!isRight) return refusal(verdict);
  // This comes after the verification, so that only somebody who knows the secret learns that the
  // account is disabled.
  if (user.valid === '0') return result('FAILURE', undefined, '账户已停用 / The account is disabled');
  // Only a code that was really used is dropped. Signing in by password leaves a waiting code as
  // it is.
  return start(call, user, verdict, () => verdict.isCode && dropCode(call.internals.store, user.id));
}

/** `spend` uses up what was good for one session; who is asked whether to go on brings it a second time. */
function start(call: Call, user: User, verdict: Verdict, spend: () => void): unknown {
  const { store, sessions } = call.internals;
  // Signing in again on the same page, after the session ran out there, is no sign-in from elsewhere.
  const isForced = (call.query.get('forceLogin') ?? bodyOf(call).forceLogin) === '1';
  // Nothing has been used up or noted at this point, so the same call repeated with `forceLogin`
  // "1" can still succeed.
  if (!isForced && sessions.isElsewhere(user.id, text(call.headers.token))) return result('LOGIN_USER_EXIST');

  // The session starts in the user's first organisation, or with an empty id when there is none.
  const organizationId = organizationsOf(store, user)[0]?.id ?? '';
  const session = sessions.start(user.id, organizationId);
  noteSignIn(call, user);
  spend();
  const message = verdict.days ? `密码将在${verdict.days}天后过期，请尽快修改` : undefined;
  return result(verdict.result, { ...describeUser(store, user, organizationId), session }, message);
}

/**
 * A `remainCount` of 0 is passed on as well, since only undefined leaves it out.
 */
const refusal = ({ result: name, remainCount }: Verdict) =>
  result(name, remainCount === undefined ? undefined : { remainCount });

/**
 * Works for a signed-in user and for one whose name was only typed, so the current password is
 * verified in both cases. Codes aren't accepted here. Verdicts other than the refusals named below
 * let the change go on, PASSWORD_WILL_EXPIRED among them.
 */
async function changePassword(call: Call, user: User): Promise<unknown> {
  const { password, newPassword } = bodyOf(call);
  const [current, next] = [decipherSecret(call, password), decipherSecret(call, newPassword)];
  // A new password that couldn't be deciphered is empty too and ends here, before the current one
  // is verified.
  if (!next) throw unprocessable('新密码不能为空 / The new password is missing');
  const verdict = await verify(call.internals.store, user, current, { now: call.now(), accept: 'password' });
  // The name is already settled on this page, so the answer speaks of the password alone.
  if (verdict.result === 'SC_USERNAMEORPWDERROR') return refusal({ ...verdict, result: 'SC_PWDERROR' });
  if (verdict.result === 'LOCKEDACCOUNT' || verdict.result === 'EXCESSIVEATTEMPTS') return refusal(verdict);
  // The password that administrators set is no secret.
  if (next === current) {
    return result('FAILURE', undefined, '新密码不能与原密码相同 / The new password has to be another one');
  }
  const weakness = weaknessOf(call.internals.store, user, next);
  if (weakness) return result('FAILURE', undefined, weakness);
  const { store, sessions } = call.internals;
  setPassword(store, user.id, next, call.now());
  // Whoever knew the old password is out; the browser that changed it goes on.
  if (sessions.isElsewhere(user.id, text(call.headers.token))) sessions.end(user.id);
  return ok();
}

/** "200" when a PIN went out by mail, "401" while an earlier one waits to be used, "400" when there is no address. */
function mailPin(call: Call, user: User): string {
  if (!user.email) return '400';
  if (hasCode(call.internals.store, user.id, call.now())) return '401';
  sendCode(call, user, 'email', 'PIN');
  return '200';
}

/** Who asks again at once gets no second message: anybody can ask, and messages cost money. */
function sendCode({ internals: { store, deliver }, now }: Call, user: User, by: Channel, kind: string): void {
  // The caller isn't told that nothing was sent, so the routes answer as they do after a message.
  if (hasFreshCode(store, user.id, by, now())) return;
  // The code is made even for a stranger or a user without an address; only the delivery is left
  // out.
  const code = makeCode(store, user.id, by, now());
  const to = user[by];
  if (to && !isStranger(user)) deliver(to, `${user.name}: ${kind} ${code}`);
}

/** The sign-in checks spell the name's field in two ways. */
function typedUser(call: Call): User {
  const { username, userName } = bodyOf(call);
  return accountOf(call.internals.store, username ?? userName);
}

const signsInByTelephone = (user: User) => user.signInBy === 'telephone';

/**
 * A header can be missing or a list, and both become undefined.
 */
const text = (value: unknown) => (typeof value === 'string' ? value : undefined);

/** Empty for anything that wasn't enciphered with the shared key. */
function decipherSecret({ internals }: Call, enciphered: unknown): string {
  if (typeof enciphered !== 'string' || !enciphered) return '';
  try {
    return decipher(enciphered, internals.cipherKey);
  } catch {
    // A failure to decipher becomes an empty secret, so that the callers answer as to any other
    // unusable input instead of breaking off with an error.
    return '';
  }
}
