/** The way in with a ticket of the sign-on service, which the staff get there without any typing here. */
import { Modal } from 'antd';
import { dispatch } from '@/core/store';
import { systemProfile } from '@/core/systemProfile';
import { trStr } from '@/core/utilsI18n';
import type { FormValues } from '../LoginForm';
import type { SignInResult } from '../models/login';
import { keepSearch } from '../remembered';
import styles from '../signin.module.css';
import { ticketIn } from '../ticket';

export const signInByTicket = ({ ssostr, forceLogin }: FormValues): Promise<SignInResult | 'false' | 'noPin'> =>
  dispatch({
    type: 'login/login',
    payload: { username: '', password: '', type: 'account', ssostr, ...(forceLogin && { forceLogin }) },
  });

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
