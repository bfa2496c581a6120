/** What the ways to sign in share with the page that offers them. */
import { modal } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { Refusal } from '../refusals';

/** The sign-in page, as a way of signing in sees it. */
export interface SignInPage {
  /** What stands in a field. */
  typed(name: string): string;
  /** Whether a field is filled in; the user is told when it isn't. */
  isFilled(name: string): Promise<boolean>;
  refuse(refusal: Refusal): void;
  /** Runs what sends a code; false keeps the button ready for another try. */
  send(request: () => Promise<boolean>): Promise<boolean>;
}

export const noPasswordRight = (): Refusal => ({
  at: 'form',
  text: trStr(
    '没有权限使用密码登录，请联系管理员！',
    'Do not have permission to log in with password, please contact the administrator!',
  ),
});

/** The user is signed in somewhere else, which ends when he goes on. */
export function askToGoOn(goOn: () => unknown): void {
  modal.confirm({
    title: trStr(
      '您已在其他地点登录，是否继续登录？',
      'You have logged in at another location. Do you want to continue logging in?',
    ),
    okText: trStr('确定', 'Determine'),
    okButtonProps: { danger: true },
    onOk: () => void goOn(),
  });
}
