/** What happens between the sign-in page and the first screen, and on the way back. */
import { getUserInfo } from '@/admin/access/UserService';
import { clearAllCacher } from '@/core/cacher';
import { codeConstants } from '@/core/constant';
import { getAllImageIcon } from '@/core/lookups';
import { clearSession, QUIET, tellSignOut } from '@/core/request';
import { reloadAuthorized, setAuthority } from '@/core/routing/authority';
import { currentLocation, forgetHandovers, navigate, replaceRoute } from '@/core/routing/navigation';
import { settings } from '@/core/settings';
import { dispatch, forgetUserState, getState } from '@/core/store';
import { dataOf, loadRights, loadTexts } from '@/user/session';
import { saveSignedIn } from '@/user/signedIn';
import type { SignInReply } from './models/login';
import * as service from './service';

/**
 * Brings the user whom a successful reply names into the system and opens the first screen. Resolves with nothing when
 * the page left for another site instead; rejects when the user could not be loaded.
 */
export async function enter(reply: SignInReply): Promise<SignInReply | undefined> {
  if (getState().user.currentUser.id) forget();
  const isOrgSwitch = await load(reply).catch((error) => {
    forget();
    throw error;
  });

  const target = redirectTarget();
  if (target) {
    window.location.assign(target);
    return undefined;
  }
  if (isOrgSwitch && !(await hasOneOrganization(reply.data.username))) {
    dispatch({ type: 'login/setState', payload: { isOrgSwitch: '1' } });
    replaceRoute('/selectCurrentOrganization');
  } else {
    if (!isOrgSwitch) dispatch({ type: 'login/setState', payload: { isOrgSwitch: '' } });
    replaceRoute('/index');
  }
  return reply;
}

/** Resolves with whether users choose the organisation to work in. */
async function load({ code, data: user }: SignInReply): Promise<boolean> {
  const steps = [
    service.isOrgSwitch(),
    // A password that will expire soon leaves out the direct organisation.
    code === codeConstants.SUCCESS.code ? getUserInfo(user.id, QUIET) : undefined,
    loadRights(),
    loadTexts(),
    keepWebUIConfig(),
  ] as const;
  // A failure ends the session, which nobody must be using any more then.
  await Promise.allSettled(steps);
  const [isOrgSwitch, info] = await Promise.all(steps);
  dispatch({ type: 'global/setVisible', payload: false });
  if (info) await saveSignedIn(user, dataOf(info));
  else dispatch({ type: 'user/saveCurrentUser', payload: user });
  void getAllImageIcon('image_icon', 'ImageIconQuery');
  return isOrgSwitch;
}

const hasOneOrganization = (username: string) =>
  service.availableGroups(username).then(
    (groups) => groups.length === 1,
    () => false,
  );

/** Forms read their look from here. Without an answer they keep the look they had. */
async function keepWebUIConfig(): Promise<void> {
  try {
    const { getTemplateByCode, isTemplate } = await import('@/admin/templates');
    const template = await getTemplateByCode('WebUIConfig');
    if (isTemplate(template)) localStorage.setItem('WebUIConfig', JSON.stringify(template));
  } catch (error) {
    console.error('the look of the forms was not loaded', error);
  }
}

/** Another site that sent the user here to sign in, if the installation names it as one to return to. */
export function redirectTarget(): string | undefined {
  const wanted = currentLocation().query.redirect ?? new URLSearchParams(window.location.search).get('redirect');
  if (!wanted || !URL.canParse(wanted)) return undefined;
  const { protocol, origin, href } = new URL(wanted);
  const isAllowed = /^https?:$/.test(protocol) && settings.redirectOrigins.includes(origin);
  return isAllowed && origin !== window.location.origin ? href : undefined;
}

/**
 * Goes to the sign-in page; the next user finds nothing of this one. A sign-out that another window told of isn't told
 * again: this one may hear of it late, when the user has long signed in anew there.
 */
export function leave({ isTold = false }: { isTold?: boolean } = {}): void {
  if (!isTold) tellSignOut();
  // Several sign-outs at once must not wrap the address in itself.
  if (currentLocation().pathname !== '/user/login') navigate('/user/login', { redirect: window.location.href });
  giveUpSession();
}

/** Forgets the user in this window only. */
export function giveUpSession(): void {
  clearSession();
  forget();
}

function forget(): void {
  forgetUserState();
  clearAllCacher();
  forgetHandovers();
  setAuthority([]);
  reloadAuthorized();
}

/** Ends a session that must not go on, on the server as far as it can be reached. */
export async function endSession(username: string): Promise<void> {
  await service.logout(username).catch(console.error);
  clearSession();
}

/** Takes the steps that follow a sign-in. Unless they end well, no live session is left behind. */
export async function orNoSession<T>(username: string, steps: () => Promise<T>): Promise<T> {
  let isDone = false;
  try {
    const result = await steps();
    isDone = result !== 'false';
    return result;
  } finally {
    if (!isDone) await endSession(username);
  }
}
