/*
 * Collects the data of a new account and sends it as the `register/submit` effect. While the form
 * is shown, `refused` holds the text of the last failure, whether it came as a reply or as a
 * thrown error. Once a reply has the status 'ok', `isTaken` swaps the whole form for a
 * confirmation, and the link back to the sign-in stays available in both views.
 */
import { Alert, Button, Form, Input, Result } from 'antd';
import { useState } from 'react';
import { accountRules, ContactFields } from '@/admin/access/ContactFields';
import { useNewPassword } from '@/admin/access/newPassword';
import { Field, Fields } from '@/components/Fields';
import { PasswordInput } from '@/components/PasswordInput';
import { hrefOf } from '@/core/routing/navigation';
import { dispatch, useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import './models/register';
import { SignInFrame } from './SignInFrame';
import { type Registration, registrationLimits } from './service';
import styles from './signin.module.css';

/** Where people ask for an account. It waits for an administrator, so nobody is signed in afterwards. */
export default function RegistrationPage() {
  // Taken from the store's record of running effects, so `submit` needs no busy flag of its own to
  // set and reset. Before the first run the entry may be missing, hence `Boolean`.
  const submitting = useStore(({ loading }) => Boolean(loading.effects['register/submit']));
  const [refused, refuse] = useState('');
  const [isTaken, take] = useState(false);
  // Turns true at the first edit and is not taken back, even if the fields are emptied again. It
  // becomes the form's `data-unsaved` attribute, which is left out entirely while this is false.
  const [isTouched, touch] = useState(false);
  // There is no user yet whose strategy could be looked up, so the password rule and its hint rest
  // on `registrationLimits`.
  const { rule, hint } = useNewPassword('registration', registrationLimits);

  const submit = async (values: Registration) => {
    // Keeps a second Enter from sending the same registration twice.
    if (submitting) return;
    refuse('');
    try {
      // A reply that arrives can still be a refusal, so the status decides and not the mere
      // absence of an error.
      const { status, message = '' } = await dispatch({ type: 'register/submit', payload: values });
      if (status === 'ok') take(true);
      else refuse(message);
    } catch (failure) {
      refuse((failure as Error).message);
    }
  };
  const back = (
    <Button type="link" block className={styles.wayOut} href={hrefOf('/user/login')}>
      {trStr('返回登录', 'Back to the sign-in')}
    </Button>
  );
  // Nothing sets `isTaken` back, so the form returns only when the page is mounted anew, with
  // empty fields.
  if (isTaken) {
    return (
      <SignInFrame>
        <Result
          status="success"
          title={trStr('注册已提交', 'Your registration has arrived')}
          subTitle={trStr(
            '管理员开通账户后即可登录。',
            'You can sign in as soon as an administrator has opened the account.',
          )}
          extra={back}
        />
      </SignInFrame>
    );
  }
  return (
    <SignInFrame title={trStr('注册账户', 'Register')}>
      <Form<Registration>
        name="registration"
        size="large"
        scrollToFirstError={{ focus: true }}
        data-unsaved={isTouched || undefined}
        onValuesChange={() => touch(true)}
        onFinish={submit}
      >
        <Fields>
          <Field name="username" label={trStr('账户名', 'Account')} rules={accountRules()}>
            <Input autoComplete="username" />
          </Field>
          <Field
            name="name"
            label={trStr('姓名', 'Name')}
            rules={[{ required: true, whitespace: true, message: trStr('请输入姓名', 'Please enter your name') }]}
          >
            <Input autoComplete="name" maxLength={50} />
          </Field>
          <ContactFields />
          <Field
            name="password"
            label={trStr('密码', 'Password')}
            rules={[{ required: true, message: trStr('请输入密码', 'Please enter a password') }, rule]}
          >
            <PasswordInput hint={hint} autoComplete="new-password" maxLength={50} />
          </Field>
        </Fields>
        {refused && <Alert type="error" showIcon role="alert" title={refused} className={styles.alert} />}
        <Button type="primary" htmlType="submit" block loading={submitting}>
          {trStr('注册', 'Register')}
        </Button>
      </Form>
      {back}
    </SignInFrame>
  );
}
