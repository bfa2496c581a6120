/** Tells the user what went wrong with a request whose caller can't: a dialog or a notice, and the screen stays. */
import { codeConstants } from '@/core/constant';
import { message, modal, notification } from '@/core/notices';
import { navigate } from '@/core/routing/navigation';
import { dispatchByName } from '@/core/store';
import { hasUnsaved } from '@/core/unsavedMarks';
import { trStr } from '@/core/utilsI18n';
import { RequestFailure, reasonOf } from './failure';
import { noteFailure } from './renewal';
import { clearSession } from './session';

/** Only a write that names the state it was made from is answered with this status. */
const OUTDATED = 412;

/** Whether a write was refused because somebody else has changed the document since. */
export const isOutdated = (error: unknown): boolean => error instanceof RequestFailure && error.status === OUTDATED;

/** The failures that are told here, by status; the rest is the caller's to tell. */
export function failureOfStatus(status: number): RequestFailure | undefined {
  if (status === 401) return new RequestFailure('session', { status });
  if (status === 403) return new RequestFailure('forbidden', { status });
  if (status >= 500 && status <= 504) return new RequestFailure('server', { status });
  if (status >= 404 && status <= 421 && status !== OUTDATED) return new RequestFailure('missing', { status });
}

/** Gives the failure back, marked as told. Failures of a kind that come together lead to one notice. */
export function routeFailure(failure: RequestFailure, response?: Response): RequestFailure {
  switch (failure.kind) {
    case 'session':
      if (response) void askForSignIn(failure, response);
      else void dispatchByName('global/setVisible', true);
      break;
    case 'offline':
    case 'silent':
      notification.error({
        key: 'offline',
        title: trStr('网络异常', 'Network error'),
        description: reasonOf(failure),
      });
      break;
    case 'refused':
      return failure;
    default:
      message.open({ key: failure.kind, type: 'error', content: reasonOf(failure) });
  }
  return new RequestFailure(failure.kind, { ...failure.details, told: true });
}

/** Tells the user of a failure that nobody told of yet; `say` where a screen has a place of its own for that. */
export function tellFailure(error: unknown, say: (text: string) => unknown = message.error): undefined {
  console.error(error);
  noteFailure(error);
  if (error instanceof RequestFailure && error.told) return;
  say(reasonOf(error));
}

/** The body tells a sign-in from another place, which ends this session, from a session that merely ran out. */
async function askForSignIn({ message: text }: RequestFailure, response: Response): Promise<void> {
  const body = (await response.json().catch(() => undefined)) as { code?: unknown } | undefined;
  // A gateway's own answer says neither, and the user still has to hear of it.
  if (!body) message.open({ key: 'session', type: 'error', content: text });
  else if (body.code === codeConstants.LOGIN_USER_EXIST.code) forcedSignOut.start();
  else await dispatchByName('global/setVisible', true);
}

const SECONDS = 5;

/**
 * The warning that counts down to the sign-in page. In front of unsaved content it leads to the re-login dialog instead,
 * whenever the user has read it. Signing in again takes it back.
 */
export const forcedSignOut = {
  stop: undefined as (() => void) | undefined,

  start(): void {
    if (this.stop) return;
    const title = trStr('登录异常', 'Signed in elsewhere');
    const end = (next: () => unknown) => () => {
      this.cancel();
      clearSession();
      next();
    };
    if (hasUnsaved()) {
      const signInAgain = end(() => dispatchByName('global/setVisible', true));
      const content = trStr(
        '您的账户已在其他地点登录。请重新登录后继续，未保存的内容仍在此处。',
        'Your account has signed in elsewhere. Sign in again to go on; what you have not saved is still here.',
      );
      const warning = modal.warning({ title, content, onOk: signInAgain, onCancel: signInAgain });
      this.stop = warning.destroy;
      return;
    }
    let left = SECONDS;
    const content = () =>
      trStr(
        `您的账户已在其他地点登录，将在${left}秒后强制退出！`,
        `Your account has signed in elsewhere; you will be signed out in ${left} seconds!`,
      );
    const leave = end(() => navigate('/user/login'));
    const warning = modal.warning({ title, content: content(), onOk: leave });
    const tick = setInterval(() => {
      left -= 1;
      if (left <= 0) leave();
      else warning.update({ content: content() });
    }, 1000);
    this.stop = () => {
      clearInterval(tick);
      warning.destroy();
    };
  },

  cancel(): void {
    this.stop?.();
    this.stop = undefined;
  },
};
