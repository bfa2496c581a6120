import { Alert, Button, Checkbox, type FormInstance, Modal, Spin } from 'antd';
import { Component, createRef, type ReactNode } from 'react';
import { codeConstants } from '@/core/constant';
import { message, modal } from '@/core/notices';
import { phoneBridge, whenBridgeIsReady } from '@/core/phoneBridge';
import { sessionValue } from '@/core/request';
import { findRoute } from '@/core/routing/match';
import { hrefOf, navigate, replaceRoute } from '@/core/routing/navigation';
import { routes } from '@/core/routing/routes';
import { dispatch, getState } from '@/core/store';
import { systemProfile } from '@/core/systemProfile';
import { isEnglish, trStr } from '@/core/utilsI18n';
import { GestureSignIn } from './GestureSignIn';
import { forgetGesture, keepAccount, storedAccount } from './gesture';
import { type FormValues, LoginForm } from './LoginForm';
import type { SignInReply } from './models/login';
import { PrivacyStatementText, privacyTitle, TermsOfUseText, termsTitle } from './notices';
import { PasswordChangeForm } from './PasswordChangeForm';
import { pinRefusal, type Refusal, refusalOf } from './refusals';
import * as device from './remembered';
import { SignInFrame } from './SignInFrame';
import { accountCheck, getPinRP, sendSecurityCode, staffLoginSwitch } from './service';
import styles from './signin.module.css';
import { ticketIn } from './ticket';

const { SUCCESS, PASSWORD_WILL_EXPIRED, PASSWORD_EXPIRED, LOGIN_USER_EXIST, SC_USERNAMEERROR } = codeConstants;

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
  richTextType: '' | 'privacyStatement' | 'richTextWidget';
  showSsoModal: boolean;
  /** "1" offers the staff's single sign-on. */
  staffLoginDisplay: string;
  /** Signs in with a ticket, without any typing. */
  showAutoLogin: boolean;
  /** A drawn pattern signs in, for the account that the phone keeps. */
  first: boolean;
}

export default class LoginPage extends Component<object, State> {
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
    richTextType: '',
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
    else if (ssostr) void this.signInByTicket(ssostr).then(dropTicket);
    else if (getState().user?.currentUser.id) {
      // The browser's "back" leads here as well as a session that was ended elsewhere.
      if (sessionValue('currentToken')) replaceRoute('/index');
      else void dispatch({ type: 'login/leave' });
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
    const { ssostr, forceLogin, username = '', customerUsername = '', verificationCode = '' } = values;
    const isTelephone = this.isTelephone && !ssostr;
    const name = isTelephone ? customerUsername : username;
    const common = { username: name, type: 'account', ...(forceLogin && { forceLogin }) };
    const result = isTelephone
      ? await dispatch({
          type: 'login/telLogin',
          payload: { ...common, securityCode: verificationCode, debtor: 'true' },
        })
      : await dispatch({ type: 'login/login', payload: { ...common, ...this.secretOf(values) } });

    if (typeof result === 'object') this.keep(result, values);
    else if (result === 'false') this.refuse({ at: 'form', text: noPasswordRight() });
    else if (result === 'noPin') this.refuse({ at: 'code', text: trStr('请输入PIN！', 'Please enter your PIN!') });
    else if (result === LOGIN_USER_EXIST.code) {
      askToGoOn(() => this.handleSubmit(null, { ...values, forceLogin: '1' }));
    } else if (result !== undefined) {
      this.refuse(refusalOf(getState().login));
      if (result === PASSWORD_EXPIRED.code && !ssostr) this.setState({ passWordVisible: true, username: name });
    }
  }

  secretOf({ ssostr, password = '', securityCode = '' }: FormValues) {
    if (ssostr) return { ssostr, password: '' };
    return { debtor: 'false', ...(this.state.withPin ? { password: securityCode, securityCode } : { password }) };
  }

  /** What this device keeps of a sign-in. */
  keep({ code, message: said, data }: SignInReply, { ssostr, username, customerUsername, password }: FormValues) {
    const name = (this.isTelephone ? customerUsername : username) ?? '';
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

  /** Signs in with the account that the phone keeps. */
  autoLogin = (force?: { forceLogin: string }): Promise<void> =>
    this.once(async () => {
      const account = await storedAccount();
      if (!account) return this.setState({ first: false });
      const result = await dispatch({ type: 'login/login', payload: { ...account, ...force } });
      if (typeof result === 'object') {
        device.keepUser(result.data);
        if (result.code === PASSWORD_WILL_EXPIRED.code) message.warning(result.message || PASSWORD_WILL_EXPIRED.msg);
      } else if (result === LOGIN_USER_EXIST.code) askToGoOn(() => this.autoLogin({ forceLogin: '1' }));
      else if (result === PASSWORD_EXPIRED.code) {
        message.warning(refusalOf({ status: result }).text);
        navigate('/user/forceChangePassword', { username: account.username });
      } else {
        // The password was changed elsewhere, or the account is locked: only typing helps.
        const { text } = result === 'false' ? { text: noPasswordRight() } : refusalOf(getState().login);
        this.setState({ first: false, refused: text });
      }
    });

  /** Mails a PIN: to whom the password names, or, for a forgotten password, to the account's address. */
  getPIN = async (): Promise<boolean> => {
    await this.form.current?.validateFields(['username']);
    return this.send(() => (this.typed('password') ? this.getPINByPassword() : this.getPINRP()));
  };

  getPINRP = async (): Promise<boolean> => this.sayOfPin(await getPinRP(this.typed('username')));

  async getPINByPassword(force?: { forceLogin: string }): Promise<boolean> {
    const [username, password] = [this.typed('username'), this.typed('password')];
    const result = await dispatch({ type: 'login/getPin', payload: { username, password, type: 'account', ...force } });
    if (typeof result === 'object') return this.sayOfPin(result.code);
    if (result === 'false') this.refuse({ at: 'form', text: noPasswordRight() });
    else if (result === LOGIN_USER_EXIST.code) {
      askToGoOn(() => this.send(() => this.getPINByPassword({ forceLogin: '1' })));
    } else this.refuse(refusalOf(getState().login));
    return false;
  }

  sayOfPin(code: string): boolean {
    if (code === '200') message.success(trStr('PIN发送成功！', 'PIN obtained successfully!'));
    else this.refuse(pinRefusal(code));
    return code === '200';
  }

  sendVerCode = (): Promise<boolean> =>
    this.send(async () => {
      const name = this.typed('customerUsername') || device.rememberedName('customerUsername');
      if (!name) {
        await this.form.current?.validateFields(['customerUsername']).catch(() => undefined);
        return false;
      }
      const { code, data } = await sendSecurityCode(name);
      if (code === SUCCESS.code && data) {
        message.success(`${trStr('验证码已发送至尾号', 'verification code has been sent to the tail number ')}${data}`);
        return true;
      }
      if (code === SC_USERNAMEERROR.code) this.refuse({ at: 'username', text: trStr('用户不存在', 'No such user') });
      else this.refuse({ at: 'code', text: trStr('验证码请求失败，请重试', 'No code was sent, please try again') });
      return false;
    });

  /** Runs what sends a code; false keeps the button ready for another try. */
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

  signInByTicket(ssostr: string): Promise<void> {
    this.setState({ showAutoLogin: true });
    return this.handleSubmit(null, { username: '', password: '', ssostr });
  }

  /** Leaves for the sign-on service. The phone's app can't leave its page, so the service comes into a frame there. */
  ssoLogin = () => {
    if (!this.hasConsent()) return;
    if (this.state.checked) device.keepConsent();
    if (phoneBridge()) this.setState({ showSsoModal: true });
    else window.location.assign(systemProfile.sso_Login_URL);
  };

  ssoLoginSure = () => {
    const ssostr = ticketIn(addressOf('loginIframe'));
    this.setState({ showSsoModal: false });
    if (ssostr) void this.signInByTicket(ssostr);
  };

  onClick1 = () => this.setState({ richTextType: 'privacyStatement' });
  onClick2 = () => this.setState({ richTextType: 'richTextWidget' });
  showCancel = () => this.setState({ richTextType: '', showSsoModal: false });
  setSelfState = (passWordVisible: boolean) => this.setState({ passWordVisible, refused: '' });

  override render(): ReactNode {
    const { showAutoLogin, first, isBusy, refused, passWordVisible, username, richTextType, showSsoModal } = this.state;
    return (
      <SignInFrame title={trStr('登录', 'Sign in')} refreshCur={this.refreshCur}>
        {showAutoLogin || (first && isBusy) ? (
          <div className={styles.waiting}>
            <Spin size="large" />
            <p>{trStr('正在登录…', 'Signing in…')}</p>
          </div>
        ) : first ? (
          <>
            <GestureSignIn onMatch={this.autoLogin} onLeave={() => this.setState({ first: false, refused: '' })} />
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
        <Modal
          open={richTextType !== ''}
          title={richTextType === 'privacyStatement' ? privacyTitle() : termsTitle()}
          footer={null}
          width={760}
          onCancel={this.showCancel}
        >
          {richTextType === 'privacyStatement' ? <PrivacyStatementText /> : <TermsOfUseText />}
        </Modal>
        <Modal
          open={showSsoModal}
          title={trStr('单点登录', 'Single sign-on')}
          destroyOnHidden
          onOk={this.ssoLoginSure}
          onCancel={this.showCancel}
        >
          <div className={styles.notice}>
            <iframe
              id="loginIframe"
              src={systemProfile.sso_Login_URL}
              title={trStr('单点登录', 'Single sign-on')}
              onLoad={() => ticketIn(addressOf('loginIframe')) && this.ssoLoginSure()}
            />
          </div>
        </Modal>
      </SignInFrame>
    );
  }

  renderForm(): ReactNode {
    const { loginType, withPin, buttonLoading, isBusy, refused, staffLoginDisplay, checkboxValue } = this.state;
    const name = trStr('账户名', 'User name');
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
            <LoginForm.UserName name="username" label={name} placeholder="" autoFocus={!username} />
            <LoginForm.Password2
              name="password"
              label={
                withPin
                  ? trStr('密码（忘记时可不填）', 'Password (leave it out if forgotten)')
                  : trStr('密码', 'Password')
              }
              autoFocus={Boolean(username)}
              {...(withPin && { rules: [] })}
            />
            {withPin && (
              <LoginForm.Captcha
                name="securityCode"
                label="PIN"
                placeholder=""
                maxLength={8}
                rules={[{ required: true, message: trStr('请输入PIN！', 'Please enter your PIN!') }]}
                loading={buttonLoading}
                onGetCaptcha={this.getPIN}
                getCaptchaButtonText={trStr('获取PIN', 'Get PIN')}
              />
            )}
          </LoginForm.Tab>
          <LoginForm.Tab tabKey={TELEPHONE} tab={trStr('验证码登录', 'Telephone code')}>
            <LoginForm.UserName name="customerUsername" label={name} placeholder="" />
            <LoginForm.Captcha
              name="verificationCode"
              label={trStr('验证码', 'Code')}
              placeholder=""
              maxLength={8}
              loading={buttonLoading}
              onGetCaptcha={this.sendVerCode}
            />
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
          {this.renderConsent()}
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

  renderConsent(): ReactNode {
    const { checked, consentRefused } = this.state;
    return (
      <div className={styles.consent}>
        <Checkbox
          checked={checked}
          aria-describedby={consentRefused ? 'consentRefused' : undefined}
          onChange={({ target }) => this.setState({ checked: target.checked, consentRefused: '' })}
        >
          {trStr('我已阅读并同意', 'I have read and accept the')}
        </Checkbox>
        <Button type="link" className={styles.link} onClick={this.onClick1}>
          {privacyTitle()}
        </Button>
        {trStr('和', ' and ')}
        <Button type="link" className={styles.link} onClick={this.onClick2}>
          {termsTitle()}
        </Button>
        {consentRefused && (
          <div id="consentRefused" role="alert" className={styles.refused}>
            {consentRefused}
          </div>
        )}
      </div>
    );
  }

  renderMessage = (text: string): ReactNode => (
    <Alert type="error" showIcon role="alert" title={text} className={styles.alert} />
  );
}

const noPasswordRight = () =>
  trStr(
    '没有权限使用密码登录，请联系管理员！',
    'Do not have permission to log in with password, please contact the administrator!',
  );

function askToGoOn(goOn: () => unknown): void {
  modal.confirm({
    title: trStr(
      '您已在其他地点登录，是否继续登录？',
      'You have logged in at another location. Do you want to continue logging in?',
    ),
    okText: trStr('确定', 'Determine'),
    okButtonProps: { danger: true },
    cancelText: trStr('取消', 'Cancel'),
    onOk: () => void goOn(),
  });
}

/** A ticket is good for one try: neither a reload nor the page after the sign-out must find it again. */
function dropTicket(): void {
  device.keepSearch();
  window.history.replaceState(window.history.state, '', window.location.pathname + window.location.hash);
}

/** Where a frame stands; nothing while it shows another site. */
function addressOf(frameId: string): string {
  try {
    const frame = document.getElementById(frameId) as HTMLIFrameElement | null;
    return frame?.contentWindow?.location.search ?? '';
  } catch {
    return '';
  }
}
