import type { App, ModalFuncProps } from 'antd';
import { trStr } from './utilsI18n';

/** The kit's messages, notifications and dialogs, for code that is no component. The page's root installs them. */
export type Notices = Pick<ReturnType<typeof App.useApp>, 'message' | 'notification' | 'modal'>;

let installed: Notices | undefined;

export function installNotices(notices: Notices): void {
  installed = notices;
}

const part = <K extends keyof Notices>(name: K): Notices[K] =>
  new Proxy({} as Notices[K], {
    get:
      (_, method) =>
      (...args: unknown[]) => {
        const called = method === 'warn' ? 'warning' : method;
        if (installed) return (Reflect.get(installed[name], called) as (...args: unknown[]) => unknown)(...args);
        console.warn(`${name}.${String(method)} before the page was drawn`, ...args);
      },
  });

export const message = part('message') as Notices['message'] & { warn: Notices['message']['warning'] };
export const notification = part('notification');
export const modal = part('modal');

/** Asks the user to agree to something. The buttons are "确定" and "取消" unless they say something else. */
export const ask = ({ onOk, autoFocusButton, ...question }: ModalFuncProps): Promise<boolean> =>
  new Promise((resolve) => {
    const agree = async () => {
      await onOk?.();
      resolve(true);
    };
    const focusable = { autoFocusButton };
    modal.confirm({ icon: null, width: 400, focusable, ...question, onOk: agree, onCancel: () => resolve(false) });
  });

/** Asks before something that was typed goes. */
export const askToDiscard = (): Promise<boolean> =>
  ask({
    title: trStr('有未保存的内容', 'There is unsaved content'),
    content: trStr('继续操作后，尚未保存的内容将会丢失。', 'If you go on, what has not been saved will be lost.'),
    okText: trStr('放弃并继续', 'Discard and go on'),
    okButtonProps: { danger: true },
    cancelText: trStr('返回', 'Back'),
    // Whoever types on when the question comes loses nothing.
    autoFocusButton: 'cancel',
  });

const KIND_OF_TYPE = new Map<unknown, 'success' | 'warning'>([
  ['warning', 'warning'],
  ['info', 'warning'],
  [null, 'warning'],
  ['', 'warning'],
  [0, 'success'],
  ['success', 'success'],
]);

/** Shows a text in the way its result type asks for; types are compared with their kind, so 0 isn't "0". */
export function msgCreate(type: unknown, text: string): void {
  if (type === 'NOAUTH') message.error(trStr('登录超时，请重新登录', 'Your session has ended, please sign in again'));
  else message[KIND_OF_TYPE.get(type) ?? 'error'](text);
}
