/*
 * Sends the typed name and password to the `login/login` effect, which itself opens the first
 * screen after a success. A refusal comes back as a status in the login store, a rejected call as
 * a message in local state, and one alert above the button shows whichever applies.
 */
import { LockOutlined, UserOutlined } from '@ant-design/icons';
import { Alert, Button, Form, Input } from 'antd';
import { useState } from 'react';
import { dispatch, useStore } from '@/core/store';
import './models/login';
import { refusalOf } from './refusals';
import { SignInFrame } from './SignInFrame';

interface Values {
  username: string;
  password: string;
}

/** A plain form with nothing but name and password, for devices that show one page only. */
export default function SimpleLoginForm() {
  const login = useStore((state) => state.login);
  const isBusy = useStore(({ loading }) => Boolean(loading.effects['login/login']));
  const [failure, setFailure] = useState('');
  // A rejected call comes first, because the store may still hold the status of an earlier try.
  // With no status yet, or with 200, this is an empty string and no alert is drawn.
  const refused = failure || (login.status && login.status !== 200 ? refusalOf(login).text : '');

  const submit = async (values: Values) => {
    // A second submit during a running sign-in is dropped.
    if (isBusy) return;
    // Without this reset an old failure would hide the status of the new try.
    setFailure('');
    await dispatch({ type: 'login/login', payload: values }).catch((reason: Error) => setFailure(reason.message));
  };

  return (
    <SignInFrame>
      <Form<Values> name="normal_login" scrollToFirstError={{ focus: true }} onFinish={submit}>
        <Form.Item name="username" rules={[{ required: true, message: 'Please input your username!' }]}>
          <Input size="large" prefix={<UserOutlined />} placeholder="Username" autoComplete="username" autoFocus />
        </Form.Item>
        <Form.Item name="password" rules={[{ required: true, message: 'Please input your Password!' }]}>
          <Input.Password
            size="large"
            prefix={<LockOutlined />}
            placeholder="Password"
            autoComplete="current-password"
          />
        </Form.Item>
        {refused && !isBusy && (
          <Form.Item>
            <Alert type="error" showIcon role="alert" title={refused} />
          </Form.Item>
        )}
        <Button type="primary" size="large" htmlType="submit" block loading={isBusy}>
          Log in
        </Button>
      </Form>
    </SignInFrame>
  );
}
