/** The way in with the account that the phone keeps, once its pattern was drawn. */
import { codeConstants } from '@/core/constant';
import { message } from '@/core/notices';
import { navigate } from '@/core/routing/navigation';
import { dispatch, getState } from '@/core/store';
import { storedAccount } from '../gesture';
import { refusalOf } from '../refusals';
import { keepUser } from '../remembered';
import { askToGoOn, noPasswordRight } from './way';

const { PASSWORD_WILL_EXPIRED, PASSWORD_EXPIRED, LOGIN_USER_EXIST } = codeConstants;

interface Options {
  forceLogin?: string;
  /** Tries again, although the user is signed in somewhere else. */
  again: () => unknown;
}

/** Answers why only typing helps from now on; nothing while the account is still good. */
export async function signInByKeptAccount({ again, ...force }: Options): Promise<string | undefined> {
  const account = await storedAccount();
  if (!account) return '';
  const result = await dispatch({ type: 'login/login', payload: { ...account, ...force } });
  if (typeof result === 'object') {
    keepUser(result.data);
    if (result.code === PASSWORD_WILL_EXPIRED.code) message.warning(result.message || PASSWORD_WILL_EXPIRED.msg);
  } else if (result === LOGIN_USER_EXIST.code) askToGoOn(again);
  else if (result === PASSWORD_EXPIRED.code) {
    message.warning(refusalOf({ status: result }).text);
    navigate('/user/forceChangePassword', { username: account.username });
  } else {
    // The password was changed elsewhere, or the account is locked.
    return (result === 'false' ? noPasswordRight() : refusalOf(getState().login)).text;
  }
  return undefined;
}
