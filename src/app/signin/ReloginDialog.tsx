import { LockOutlined, UserOutlined } from '@ant-design/icons';
import { Alert, Button, Form, type FormInstance, Input, Modal, Popconfirm } from 'antd';
import { Component, createRef, type ReactNode } from 'react';
import { codeConstants } from '@/core/constant';
import { phoneBridge } from '@/core/phoneBridge';
import { hrefOf } from '@/core/routing/navigation';
import { connectStore, type DispatchProp } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import type { CurrentUser } from '@/user';
import '@/user/models/global';
import type { LoginState } from './models/login';
import './models/login';
import { PasswordChangeForm } from './PasswordChangeForm';
import { refusalOf } from './refusals';

interface Values {
  username: string;
  password: string;
}

interface Props extends DispatchProp {
  visible: boolean;
  login: LoginState;
  currentUser: CurrentUser;
  isBusy: boolean;
}

interface State {
  /** Why the last try failed without an answer. */
  failure: string;
  /** Whether a sign-in was tried since the dialog opened; an older status says nothing here. */
  isTried: boolean;
}

/** Signs the same user in again after a lost session. The open screens stay behind it as they are. */
class ReloginDialog extends Component<Props, State> {
  override state: State = { failure: '', isTried: false };
  form = createRef<FormInstance<Values>>();

  /** Enter has taken the focus out of the field; whoever mistyped goes on typing. */
  override componentDidUpdate({ isBusy: wasBusy }: Props): void {
    if (wasBusy && !this.props.isBusy && this.props.visible) this.form.current?.focusField('password');
  }

  submit = async (values: Values) => {
    if (this.props.isBusy) return;
    this.setState({ failure: '', isTried: true });
    try {
      await this.props.dispatch({ type: 'login/loginPer', payload: values });
    } catch (failure) {
      this.setState({ failure: (failure as Error).message });
    }
  };

  goBack = () => {
    this.props.dispatch({ type: 'global/setVisible', payload: false });
    this.props.dispatch({ type: 'login/leave' });
  };

  get refused(): string {
    const { isBusy, login } = this.props;
    if (isBusy || !this.state.isTried) return '';
    return this.state.failure || (login.status ? refusalOf(login).text : '');
  }

  override render(): ReactNode {
    const { visible, login, currentUser, isBusy } = this.props;
    const isExpired = this.state.isTried && login.status === codeConstants.PASSWORD_EXPIRED.code;
    return (
      <Modal
        open={visible}
        title={trStr('请登录', 'Please sign in')}
        width="min(440px, calc(100vw - 32px))"
        style={{ top: 24, marginInlineEnd: 16 }}
        // It has to stand in front of whatever dialog the session was lost in.
        zIndex={1900}
        closable={false}
        keyboard={false}
        mask={{ closable: false }}
        destroyOnHidden
        footer={null}
        afterOpenChange={(isOpen) => isOpen || this.setState({ failure: '', isTried: false })}
      >
        <p>
          {trStr(
            '登录已超时。重新登录后可继续操作，已填写的内容不会丢失。',
            'Your session has ended. Sign in again to go on; what you typed is still there.',
          )}
        </p>
        {this.refused && <Alert type="error" showIcon role="alert" title={this.refused} style={{ marginBottom: 16 }} />}
        {isExpired ? (
          <PasswordChangeForm
            username={currentUser.username}
            password={this.form.current?.getFieldValue('password')}
            setSelfState={() => this.setState({ isTried: false })}
          />
        ) : (
          <Form<Values>
            ref={this.form}
            // The screens behind the dialog may have fields of the same names.
            name="relogin"
            layout="vertical"
            requiredMark={false}
            initialValues={{ username: currentUser.username }}
            scrollToFirstError={{ focus: true }}
            onFinish={this.submit}
          >
            <Form.Item
              name="username"
              label={trStr('账户名', 'User name')}
              rules={[{ required: true, message: trStr('请输入账户名!', 'Please enter the UserName!') }]}
            >
              <Input disabled prefix={<UserOutlined />} autoComplete="username" />
            </Form.Item>
            <Form.Item
              name="password"
              label={trStr('密码', 'Password')}
              rules={[{ required: true, message: trStr('请输入密码!', 'Please enter the Password!') }]}
            >
              <Input.Password
                autoFocus
                prefix={<LockOutlined />}
                placeholder={trStr('请输入密码', 'Please enter the password')}
                autoComplete="current-password"
              />
            </Form.Item>
            <div style={{ display: 'flex', flexWrap: 'wrap', justifyContent: 'flex-end', gap: 8 }}>
              {/* For whom single sign-on or a code stands in for a password: this window follows the new one's session. */}
              {!phoneBridge() && (
                <Button
                  type="link"
                  href={hrefOf('/user/login')}
                  target="_blank"
                  rel="noopener"
                  style={{ marginInlineEnd: 'auto', paddingInline: 0 }}
                >
                  {trStr('在新窗口用其他方式登录', 'Sign in another way')}
                </Button>
              )}
              <Popconfirm
                title={trStr('未保存的内容将会丢失，确定离开？', 'What you have not saved will be lost. Leave?')}
                okText={trStr('离开', 'Leave')}
                cancelText={trStr('留下', 'Stay')}
                zIndex={1950}
                onConfirm={this.goBack}
              >
                <Button>{trStr('取消', 'Cancel')}</Button>
              </Popconfirm>
              <Button type="primary" htmlType="submit" loading={isBusy}>
                {trStr('登录', 'Sign in')}
              </Button>
            </div>
          </Form>
        )}
      </Modal>
    );
  }
}

export default connectStore(({ global, login, user, loading }) => ({
  // Without a user there is nobody to sign in again: the sign-in page is the place then.
  visible: global.visible && user.currentUser.id !== '',
  login,
  currentUser: user.currentUser,
  isBusy: Boolean(loading.effects['login/loginPer']),
}))(ReloginDialog);
