/** The checks that every request but the sign-in calls has to pass before it leaves. */
import { settings } from '@/core/settings';
import { dispatchByName } from '@/core/store';
import { signedInUser } from '@/core/user';
import { type Outcome, type RequestOptions, send } from './send';
import { sessionValue } from './session';

interface RequestContext {
  req: { url: string };
}

/** Signing in, renewing and changing a password work without a session. */
const isSignInCall = ({ req }: RequestContext) =>
  req.url.startsWith(`${settings.nginxAddress}/user`) || req.url.startsWith('/user');

/** Signs out whoever was idle for too long; true when the request must not be sent. */
export async function sessionOut(context: RequestContext): Promise<boolean> {
  if (isSignInCall(context)) return false;
  const [since, token, limit] = [
    sessionValue('lastActiveTime'),
    sessionValue('currentToken'),
    sessionValue('timeInterval'),
  ];
  if (since && token && limit && Date.now() - Number(since) <= Number(limit)) return false;
  await dispatchByName('login/logoutDirect');
  return true;
}

const ONE_MINUTE = 60_000;

/** Renews a token that is about to expire; true when the request must not be sent. */
export async function refreshTokenJudge(context: RequestContext): Promise<boolean> {
  const token = sessionValue('currentToken');
  if (isSignInCall(context) || !token || !isAboutToExpire(token)) return false;
  if (signedInUser().currentUser?.id) await refreshSessionToken();
  else await dispatchByName('login/logoutDirect');
  // Whoever signed out while the renewal was on its way doesn't want this request any more.
  return !sessionValue('currentToken');
}

/** Both checks in their order, for an address; true when the request must not be sent. */
export async function isHeldBack(url: string): Promise<boolean> {
  const context = { req: { url } };
  return (await sessionOut(context)) || (await refreshTokenJudge(context));
}

export const isAboutToExpire = (token: string): boolean => Date.now() + ONE_MINUTE > expiryOf(token);

/** The end of a token's life in milliseconds; one that can't be read has ended. */
function expiryOf(token: string): number {
  try {
    const payload = (token.split('.')[1] ?? '').replaceAll('-', '+').replaceAll('_', '/');
    const { exp } = JSON.parse(atob(payload)) as { exp?: unknown };
    return typeof exp === 'number' ? exp * 1000 : 0;
  } catch {
    return 0;
  }
}

let renewing: Promise<Outcome> | undefined;

/** Requests that find the token old at the same time share one renewal. */
export function refreshSessionToken(how?: Pick<RequestOptions, 'quiet'>): Promise<Outcome> {
  renewing ??= send('/user/token', {
    ...how,
    headers: { refreshToken: sessionValue('refreshToken'), token: sessionValue('token') },
  }).finally(() => {
    renewing = undefined;
  });
  return renewing;
}
