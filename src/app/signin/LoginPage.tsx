/** The sign-in page. What is special to a way of signing in stands in `ways/`. */
import { Alert, Button, Checkbox, type FormInstance, Modal, Spin } from 'antd';
import { Component, createRef, type ReactNode } from 'react';
import { codeConstants } from '@/core/constant';
import { message } from '@/core/notices';
import { phoneBridge, whenBridgeIsReady } from '@/core/phoneBridge';
import { sessionValue } from '@/core/request';
import { findRoute } from '@/core/routing/match';
import { hrefOf, replaceRoute } from '@/core/routing/navigation';
import { routes } from '@/core/routing/routes';
import { dispatch, getState } from '@/core/store';
import { systemProfile } from '@/core/systemProfile';
import { isEnglish, trStr } from '@/core/utilsI18n';
import { Consent } from './Consent';
import { GestureSignIn } from './GestureSignIn';
import { forgetGesture, keepAccount, storedAccount } from './gesture';
import { type FormValues, LoginForm } from './LoginForm';
import type { SignInReply } from './models/login';
import { PasswordChangeForm } from './PasswordChangeForm';
import { type Refusal, refusalOf } from './refusals';
import * as device from './remembered';
import { SignInFrame } from './SignInFrame';
import { accountCheck, staffLoginSwitch } from './service';
import styles from './signin.module.css';
import { ticketIn } from './ticket';
import { signInByKeptAccount } from './ways/keptAccount';
import { PasswordFields, signInByPassword } from './ways/password';
import { dropTicket, maySwitchUser, SignOnFrame, signInByTicket } from './ways/singleSignOn';
import { signInByTelephone, TelephoneFields } from './ways/telephone';
import { askToGoOn, noPasswordRight, type SignInPage } from './ways/way';

const { SUCCESS, PASSWORD_WILL_EXPIRED, PASSWORD_EXPIRED, LOGIN_USER_EXIST } = codeConstants;

const PASSWORD = '1';
const TELEPHONE = '2';
const REGISTRATION = '/app/accountRegistration';

interface State {
  /** The way of signing in: with a password, or with a code sent to the telephone. */
  loginType: string;
  /** The PIN field is shown; a PIN then stands in for the password. */
  withPin: boolean;
  /** The privacy statement and the terms of use are accepted. */
  checked: boolean;
  /** The account's name is remembered on this device. */
  checkboxValue: boolean;
  /** Waits for the answer to a sign-in. */
  isBusy: boolean;
  /** Waits for a PIN or a code to be sent. */
  buttonLoading: boolean;
  /** Why the sign-in was refused, when no field can mend it. */
  refused: string;
  consentRefused: string;
  passWordVisible: boolean;
  /** Whose expired password is being changed. */
  username: string;
  showSsoModal: boolean;
  /** "1" offers the staff's single sign-on. */
  staffLoginDisplay: string;
  /** Signs in with a ticket, without any typing. */
  showAutoLogin: boolean;
  /** A drawn pattern signs in, for the account that the phone keeps. */
  first: boolean;
}

export default class LoginPage extends Component<object, State> implements SignInPage {
  override state: State = {
    loginType: PASSWORD,
    withPin: false,
    checked: device.hasConsented(),
    checkboxValue: true,
    isBusy: false,
    buttonLoading: false,
    refused: '',
    consentRefused: '',
    passWordVisible: false,
    username: '',
    showSsoModal: false,
    staffLoginDisplay: '0',
    showAutoLogin: false,
    first: false,
  };

  form = createRef<FormInstance>();
  isSending = false;

  override componentDidMount() {
    const ssostr = ticketIn(window.location.search);
    // In the sign-on service's frame the page around it takes the ticket.
    if (ssostr && window.parent !== window) this.setState({ showAutoLogin: true });
    else if (ssostr) void this.takeTicket(ssostr);
    else if (getState().user?.currentUser.id) {
      // The browser's "back" leads here as well as a session that was ended elsewhere.
      if (sessionValue('currentToken')) replaceRoute('/index');
      // Other windows hear of that from the server, and keep what was typed there.
      else void dispatch({ type: 'login/leave', payload: { isTold: true } });
    }
    whenBridgeIsReady(() => void storedAccount().then((account) => this.setState({ first: Boolean(account) })));
    staffLoginSwitch().then(
      (staffLoginDisplay) => this.setState({ staffLoginDisplay }),
      (failure) => console.warn('the staff sign-in is not offered', failure),
    );
  }

  put = <K extends keyof State>(change: Pick<State, K>): Promise<void> =>
    new Promise((resolve) => this.setState(change, resolve));

  refreshCur = () => this.forceUpdate();

  tabChange = (loginType: string) => this.setState({ loginType, refused: '', consentRefused: '' });

  get isTelephone(): boolean {
    return this.state.loginType === TELEPHONE;
  }

  /** The field that holds the account's name; each way of signing in has its own. */
  get nameField(): 'username' | 'customerUsername' {
    return this.isTelephone ? 'customerUsername' : 'username';
  }

  /** The field for the code that was sent to the telephone, or by mail. */
  get codeField(): 'verificationCode' | 'securityCode' {
    return this.isTelephone ? 'verificationCode' : 'securityCode';
  }

  typed = (name: string): string => String(this.form.current?.getFieldValue(name) ?? '');

  isFilled = async (name: string): Promise<boolean> =>
    Boolean(await this.form.current?.validateFields([name]).catch(() => undefined));

  /** Says it beside the field where it can be mended, or else above the button. */
  refuse({ at, text }: Refusal) {
    const code = this.codeField;
    // A code stands in for the password, except where the password was needed to get one.
    const hasCode = this.isTelephone || (this.state.withPin && !this.state.buttonLoading);
    const names = { username: this.nameField, password: hasCode ? code : 'password', code, form: '' };
    const [name, form] = [names[at], this.form.current];
    if (!form?.getFieldInstance(name)) return this.setState({ refused: text });
    form.setFields([{ name, errors: [text] }]);
    form.focusField(name);
  }

  async send(request: () => Promise<boolean>): Promise<boolean> {
    this.setState({ buttonLoading: true, refused: '' });
    try {
      const isSent = await request();
      if (isSent) this.form.current?.focusField(this.codeField);
      return isSent;
    } catch (failure) {
      this.refuse({ at: 'form', text: (failure as Error).message });
      return false;
    } finally {
      this.setState({ buttonLoading: false });
    }
  }

  /** Signs in with the form's values; never twice at the same time, however often the button is pressed. */
  handleSubmit = async (error: unknown, values: FormValues): Promise<void> => {
    if (error) return;
    await this.once(async () => {
      if (values.ssostr || ((await this.checkAccount()) && this.hasConsent())) await this.signIn(values);
    });
  };

  async once(steps: () => Promise<void>): Promise<void> {
    if (this.isSending) return;
    this.isSending = true;
    await this.put({ isBusy: true, refused: '', consentRefused: '' });
    try {
      await steps();
    } catch (failure) {
      this.refuse({ at: 'form', text: (failure as Error).message });
    } finally {
      this.isSending = false;
      this.setState({ isBusy: false, showAutoLogin: false });
    }
  }

  /** Asks which way the account signs in; false when it is the other one. */
  checkAccount = async (): Promise<boolean> => {
    const { isTelephone } = this;
    const name = this.typed(this.nameField);
    const way = await accountCheck(name);
    if (way === (isTelephone ? 'password' : 'telephone')) {
      // Whoever switches now finds the name there already.
      this.form.current?.setFieldValue(isTelephone ? 'username' : 'customerUsername', name);
      this.refuse({
        at: 'username',
        text: trStr(
          '当前用户不支持此登录方式,请切换登录方式后重试',
          'The current user does not support this login mode. Change the login mode and try again!',
        ),
      });
      return false;
    }
    // Partners who signed in here before have accepted the terms then.
    if (isTelephone && way && name.trim().startsWith('BP') && device.isKnownHere(name))
      await this.put({ checked: true });
    return true;
  };

  hasConsent(): boolean {
    const isGiven = this.state.checked || device.hasConsented();
    if (!isGiven) {
      this.setState({
        consentRefused: trStr(
          '请先阅读并勾选同意隐私声明和使用条款',
          'Please read and check the privacy statement and terms of use.',
        ),
      });
    }
    return isGiven;
  }

  async signIn(values: FormValues): Promise<void> {
    const result = await (values.ssostr
      ? signInByTicket(values)
      : this.isTelephone
        ? signInByTelephone(values)
        : signInByPassword(values, this.state.withPin));

    if (typeof result === 'object') this.keep(result, values);
    else if (result === 'false') this.refuse(noPasswordRight());
    else if (result === 'noPin') this.refuse({ at: 'code', text: trStr('请输入PIN！', 'Please enter your PIN!') });
    else if (result === LOGIN_USER_EXIST.code) {
      askToGoOn(() => this.handleSubmit(null, { ...values, forceLogin: '1' }));
    } else if (result !== undefined) {
      this.refuse(refusalOf(getState().login));
      if (result === PASSWORD_EXPIRED.code && !values.ssostr)
        this.setState({ passWordVisible: true, username: values[this.nameField] ?? '' });
    }
  }

  /** What this device keeps of a sign-in. */
  keep({ code, message: said, data }: SignInReply, { ssostr, password, ...values }: FormValues) {
    const name = values[this.nameField] ?? '';
    if (code === SUCCESS.code && !ssostr) {
      if (this.state.checkboxValue) {
        device.remember(this.nameField, name);
        if (password && !this.isTelephone && !this.state.withPin) void keepAccount({ username: name, password });
      } else {
        device.forgetNames();
        void forgetGesture();
      }
      device.keepConsent();
    }
    device.keepUser(data, name);
    message.destroy();
    if (code === PASSWORD_WILL_EXPIRED.code) message.warning(said || PASSWORD_WILL_EXPIRED.msg);
  }

  autoLogin = (forceLogin?: string): Promise<void> =>
    this.once(async () => {
      const refused = await signInByKeptAccount({ forceLogin, again: () => this.autoLogin('1') });
      if (refused !== undefined) this.setState({ first: false, refused });
    });

  /** Anybody can send a link with a ticket of his own, so whoever is signed in decides whether the user changes. */
  async takeTicket(ssostr: string): Promise<void> {
    const isWanted = await maySwitchUser();
    if (isWanted) await this.redeem(ssostr);
    dropTicket();
    if (!isWanted) replaceRoute('/index');
  }

  redeem(ssostr: string): Promise<void> {
    this.setState({ showAutoLogin: true });
    return this.handleSubmit(null, { username: '', password: '', ssostr });
  }

  /** Leaves for the sign-on service. */
  ssoLogin = () => {
    if (!this.hasConsent()) return;
    if (this.state.checked) device.keepConsent();
    if (phoneBridge()) this.setState({ showSsoModal: true });
    else window.location.assign(systemProfile.sso_Login_URL);
  };

  ssoLoginSure = (ssostr?: string) => {
    this.setState({ showSsoModal: false });
    if (ssostr) void this.redeem(ssostr);
  };

  setSelfState = (passWordVisible: boolean) => this.setState({ passWordVisible, refused: '' });

  override render(): ReactNode {
    const { showAutoLogin, first, isBusy, refused, passWordVisible, username, showSsoModal } = this.state;
    return (
      <SignInFrame title={trStr('登录', 'Login')} refreshCur={this.refreshCur}>
        {showAutoLogin || (first && isBusy) ? (
          <div className={styles.waiting}>
            <Spin size="large" />
            <p>{trStr('正在登录…', 'Signing in…')}</p>
          </div>
        ) : first ? (
          <>
            <GestureSignIn
              onMatch={() => void this.autoLogin()}
              onLeave={(refused = '') => this.setState({ first: false, refused })}
            />
            {refused && this.renderMessage(refused)}
          </>
        ) : (
          this.renderForm()
        )}
        <Modal
          open={passWordVisible}
          title={trStr('修改密码', 'Change password')}
          footer={null}
          destroyOnHidden
          mask={{ closable: false }}
          onCancel={() => this.setSelfState(false)}
        >
          <p className={styles.hint}>{refusalOf({ status: PASSWORD_EXPIRED.code }).text}</p>
          <PasswordChangeForm
            username={username}
            password={this.typed('password')}
            setSelfState={(visible) => {
              this.setSelfState(visible);
              this.form.current?.resetFields(['password', 'securityCode']);
            }}
          />
        </Modal>
        <SignOnFrame open={showSsoModal} onClose={this.ssoLoginSure} />
      </SignInFrame>
    );
  }

  renderForm(): ReactNode {
    const { loginType, withPin, buttonLoading, isBusy, refused, staffLoginDisplay, checkboxValue } = this.state;
    const { checked, consentRefused } = this.state;
    const [username, customerUsername] = [device.rememberedName('username'), device.rememberedName('customerUsername')];
    return (
      <>
        <LoginForm
          formRef={this.form}
          defaultActiveKey={loginType}
          initialValues={{ username, customerUsername }}
          onTabChange={this.tabChange}
          onSubmit={this.handleSubmit}
        >
          <LoginForm.Tab tabKey={PASSWORD} tab={trStr('密码登录', 'Password')}>
            <PasswordFields page={this} withPin={withPin} isSending={buttonLoading} hasName={Boolean(username)} />
          </LoginForm.Tab>
          <LoginForm.Tab tabKey={TELEPHONE} tab={trStr('验证码登录', 'Telephone code')}>
            <TelephoneFields page={this} isSending={buttonLoading} />
          </LoginForm.Tab>
          <div className={styles.row}>
            <Checkbox
              checked={checkboxValue}
              onChange={({ target }) => this.setState({ checkboxValue: target.checked })}
            >
              {trStr('记住账户名', 'Remember my user name')}
            </Checkbox>
            {!this.isTelephone && (
              <Button
                type="link"
                className={styles.link}
                onClick={() => this.setState({ withPin: !withPin, refused: '' })}
              >
                {withPin ? trStr('用密码登录', 'Use the password') : trStr('用邮件PIN登录', 'Use a PIN by mail')}
              </Button>
            )}
          </div>
          <Consent
            checked={checked}
            refused={consentRefused}
            onChange={(isAccepted) => this.setState({ checked: isAccepted, consentRefused: '' })}
          />
          {refused && this.renderMessage(refused)}
          <LoginForm.Submit loading={isBusy && { delay: 200 }}>
            {isEnglish() ? systemProfile.systemLoginTypeEn : systemProfile.systemLoginTypeCh}
          </LoginForm.Submit>
        </LoginForm>
        <div className={styles.others}>
          {staffLoginDisplay === '1' && (
            <Button size="large" onClick={this.ssoLogin}>
              {trStr('员工单点登录', 'Staff single sign-on')}
            </Button>
          )}
          {findRoute(routes, REGISTRATION) && <a href={hrefOf(REGISTRATION)}>{trStr('注册账户', 'Register')}</a>}
        </div>
      </>
    );
  }

  renderMessage = (text: string): ReactNode => (
    <Alert type="error" showIcon role="alert" title={text} className={styles.alert} />
  );
}
