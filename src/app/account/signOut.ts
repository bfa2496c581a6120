import { ask } from '@/core/notices';
import { dispatch } from '@/core/store';
import { maySignOut } from '@/core/unsaved';
import { trStr } from '@/core/utilsI18n';
import { rememberedName } from '../signin/remembered';

/** A phone is handed on: after a sign-out it knows nothing of the user, also where the server couldn't be reached. */
export async function signOutOfPhone(username: string): Promise<void> {
  const isWanted = await ask({
    title: trStr('退出', 'Sign out'),
    content: trStr('确定退出吗？', 'Do you want to sign out?'),
    okText: trStr('确定', 'Sign out'),
  });
  if (!isWanted || !(await maySignOut())) return;
  await dispatch({ type: 'login/logout', payload: { username, isFinal: true } });
  if (rememberedName('username') && localStorage.getItem('checkboxValue') === '1') localStorage.removeItem('username');
  sessionStorage.clear();
}
