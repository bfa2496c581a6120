/** The way in with a ticket of the sign-on service, which the staff get there without any typing here. */
import { Modal } from 'antd';
import { ask } from '@/core/notices';
import { dispatch, getState } from '@/core/store';
import { systemProfile } from '@/core/systemProfile';
import { trStr } from '@/core/utilsI18n';
import type { FormValues } from '../LoginForm';
import type { SignInResult } from '../models/login';
import { giveUpSession } from '../passage';
import { keepSearch } from '../remembered';
import styles from '../signin.module.css';
import { ticketIn } from '../ticket';

export const signInByTicket = ({ ssostr, forceLogin }: FormValues): Promise<SignInResult | 'false' | 'noPin'> =>
  dispatch({
    type: 'login/login',
    payload: { username: '', password: '', type: 'account', ssostr, ...(forceLogin && { forceLogin }) },
  });

/** Nobody learns whose ticket it is before it is used up. The user's other windows go on as they are. */
export async function maySwitchUser(): Promise<boolean> {
  const { id, name } = getState().user.currentUser;
  if (!id) return true;
  const isWanted = await ask({
    title: trStr(`您已登录为${name}`, `You are signed in as ${name}`),
    content: trStr(
      '此链接会在本窗口登录另一账户。仅在您刚才使用了单点登录时继续。',
      'This link signs another account in here. Go on only if you have just used the single sign-on.',
    ),
    okText: trStr('切换账户', 'Switch'),
    cancelText: trStr('保持登录', 'Stay signed in'),
    autoFocusButton: 'cancel',
  });
  if (isWanted) giveUpSession();
  return isWanted;
}

/** A ticket is good for one try: neither a reload nor the page after the sign-out must find it again. */
export function dropTicket(): void {
  keepSearch();
  window.history.replaceState(window.history.state, '', window.location.pathname + window.location.hash);
}

interface Props {
  open: boolean;
  /** With the ticket, or with none where the user closed the frame before he had one. */
  onClose: (ticket?: string) => void;
}

/** The phone's app can't leave its page, so the service comes into a frame there. */
export function SignOnFrame({ open, onClose }: Props) {
  return (
    <Modal
      open={open}
      title={trStr('单点登录', 'Single sign-on')}
      destroyOnHidden
      onOk={() => onClose(ticketInFrame())}
      onCancel={() => onClose()}
    >
      <div className={styles.notice}>
        <iframe
          id="loginIframe"
          src={systemProfile.sso_Login_URL}
          title={trStr('单点登录', 'Single sign-on')}
          onLoad={() => {
            const ticket = ticketInFrame();
            if (ticket) onClose(ticket);
          }}
        />
      </div>
    </Modal>
  );
}

/** None while the frame shows another site. */
function ticketInFrame(): string | undefined {
  try {
    const frame = document.getElementById('loginIframe') as HTMLIFrameElement | null;
    return ticketIn(frame?.contentWindow?.location.search ?? '');
  } catch {
    return undefined;
  }
}
