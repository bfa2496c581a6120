import { Spin } from 'antd';
import { Component, type ReactNode } from 'react';
import { settings } from '@/core/settings';
import LoginPage from './LoginPage';
import { SignInFrame } from './SignInFrame';
import styles from './signin.module.css';

/** The entry for users of the operator's identity service, and the place to which that service sends them back. */
export default class SsoLanding extends Component<object, { errorMsg: string }> {
  override state = { errorMsg: '' };

  override componentDidMount() {
    if (settings.enable_username_password_flag === true) return;
    const next = nextAddress(window.location.href, settings.sso_uri);
    if (next === 'unknown user') {
      this.setState({
        errorMsg:
          '该用户不存在，如有需要，请联系IT支持。User does not exist in the system, if you need any support please contact IT support.',
      });
    } else if (next) window.location.assign(next);
  }

  override render(): ReactNode {
    if (settings.enable_username_password_flag === true) return <LoginPage />;
    const { errorMsg } = this.state;
    return (
      <SignInFrame>
        {errorMsg ? (
          <h2 className={styles.landing}>{errorMsg}</h2>
        ) : (
          <div className={styles.waiting}>
            <Spin size="large" />
            <p>sso from marbex...</p>
          </div>
        )}
      </SignInFrame>
    );
  }
}

/**
 * Where the landing goes from an address: with a ticket to the sign-in page, without one to the server's sign-on path,
 * and nowhere while that path is at work.
 */
export function nextAddress(address: string, signOnPath: string): string | undefined {
  if (address.includes('error_code')) return 'unknown user';
  const { protocol, host, origin } = new URL(address);
  const [, ticket] = address.match(/ssostr=([^#]*)/) ?? [];
  if (ticket !== undefined) return `${protocol}//${host}?ssostr=${ticket.replace('?', '')}#/user/marbex`;
  return address.includes(signOnPath) ? undefined : origin + signOnPath;
}
