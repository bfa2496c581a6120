/** Brings the signed-in user into the store: after signing in, after a reload, and in a second window. */
import * as service from '@/admin/access/UserService';
import { codeConstants } from '@/core/constant';
import { init as loadDictionary } from '@/core/dictionary';
import { ask } from '@/core/notices';
import {
  clearSession,
  type Envelope,
  isAboutToExpire,
  joinSession,
  QUIET,
  RequestFailure,
  refreshSessionToken,
  sessionValue,
} from '@/core/request';
import { reloadAuthorized, setAuthority } from '@/core/routing/authority';
import { dispatch, getState } from '@/core/store';
import { isEnglish, trStr } from '@/core/utilsI18n';
import './models/user';
import { saveSignedIn } from './signedIn';

/** The data of a reply that reports success; a chain of steps must not go on without them. */
export function dataOf<T>(reply: Envelope<T>): NonNullable<T> {
  if (reply?.code === codeConstants.SUCCESS.code && reply.data) return reply.data;
  throw new RequestFailure('refused', { status: 200, code: reply?.code, said: reply?.message ?? reply?.msg });
}

/** Loads what the user may see and do in the organisation of the session. */
export async function loadRights(): Promise<void> {
  const [roles, permissions, menus] = await Promise.all([
    service.getUserRole({}, QUIET),
    service.getPermissionTreeByUser(QUIET),
    service.getMenuTreeByUser(QUIET),
  ]);
  const list = dataOf(menus);
  dataOf(permissions);
  dispatch({ type: 'user/saveUserRole', payload: dataOf(roles) });
  dispatch({ type: 'user/saveUserPermissionTree', payload: permissions });
  dispatch({ type: 'user/saveUserMenuTree', payload: menus });
  dispatch({ type: 'menu/put', list });
  takeAuthority();
}

/** The role codes and the permission keys of the user together are the authority that routes ask for. */
export function takeAuthority(): void {
  const { userRole, userPermission } = getState().user;
  setAuthority([...userRole.map(({ code }) => code), ...userPermission.map((one) => one.functionString)]);
  reloadAuthorized();
}

/** English screens wait for the dictionary, or they would show their texts as untranslated. Chinese ones do without. */
export async function loadTexts(): Promise<void> {
  if (isEnglish()) await loadDictionary();
}

/** Loads whom the session belongs to, with all that the user may see and do. */
export async function loadSignedIn(): Promise<void> {
  const current = dataOf(await service.queryCurrent(QUIET));
  const [info] = await Promise.all([service.getUserInfo(current.id, QUIET), loadRights(), loadTexts()]);
  await saveSignedIn(current, dataOf(info));
}

/**
 * Finds the user of a session that was there before the page: after a reload, or in a second window. Resolves when it
 * is known who is signed in, if anybody.
 */
export async function restoreSession(): Promise<void> {
  if (!sessionValue('currentToken')) await joinSession();
  const token = sessionValue('currentToken');
  if (!token) return;
  try {
    const renewal = isAboutToExpire(token) ? await refreshSessionToken(QUIET) : undefined;
    if (renewal?.ok === false) throw renewal.failure;
    await loadSignedIn();
  } catch (error) {
    // When the session has ended on the server, the sign-in page comes next.
    const isOver = (error as RequestFailure).kind === 'session' || !(await wantsToTryAgain(error as Error));
    return isOver ? clearSession() : restoreSession();
  }
}

const wantsToTryAgain = (failure: Error) =>
  ask({
    title: trStr('无法继续', 'Unable to continue'),
    content: failure.message,
    okText: trStr('重试', 'Try again'),
    cancelText: trStr('重新登录', 'Sign in anew'),
    keyboard: false,
  });
