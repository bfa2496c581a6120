/*
 * Changes a password by sending the current and the new one to `modifyPassword`, for a signed-in
 * user or for one whose password has expired. Field rules catch empty, equal and mismatched
 * entries before `submit` runs; what the server answers is put on the field it concerns by
 * `refuse`. Success is reported to the parent through `setSelfState(false)`, which decides what is
 * shown next. `inDoubt` lives outside the component, so the memory of an unanswered change
 * outlasts a closed and reopened form.
 */
import { App, Button, Form, Input } from 'antd';
import { useState } from 'react';
import { strategyFor, useNewPassword } from '@/admin/access/newPassword';
import { PasswordInput } from '@/components/PasswordInput';
import { codeConstants } from '@/core/constant';
import { RequestFailure } from '@/core/request';
import { useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { modifyPassword } from './service';

interface Props {
  /** Whose password has expired; the signed-in user's without one. */
  username?: string;
  /** What was typed at the sign-in that found the password expired. */
  password?: string;
  /** The session goes on with the new password. */
  isSignedIn?: boolean;
  /** Called with `false` when the password was changed. */
  setSelfState: (visible: false) => void;
}

interface Values {
  password: string;
  newPassword: string;
  repeated: string;
}

/** Users whose change was sent and never answered: it may have been made, and the former password is a wrong one then. */
const inDoubt = new Set<string>();

/** Sets a new password, which needs no session. The server judges it by the strategy that applies to the user. */
export function PasswordChangeForm({ username, password, isSignedIn, setSelfState }: Props) {
  const { message } = App.useApp();
  const [form] = Form.useForm<Values>();
  const [isBusy, setBusy] = useState(false);
  const { id, username: signedIn } = useStore(({ user }) => user.currentUser);
  const orgId = useStore(({ login }) => login.currentUserOrg);
  const { rule, hint } = useNewPassword(isSignedIn ? id : undefined, () => strategyFor({ userId: id, orgId }));

  // Shows the text under the named field and moves the focus there, so the user can correct the
  // entry at once. `setFields` replaces the errors that the field had before.
  const refuse = (name: keyof Values, text: string) => {
    form.setFields([{ name, errors: [text] }]);
    form.focusField(name);
  };

  const submit = async (values: Values) => {
    // The Enter key can submit the form again while a request runs; a second change would carry a
    // current password that the first may just have replaced.
    if (isBusy) return;
    setBusy(true);
    // The name passed in wins; a missing or empty one falls back to the user in the store. The
    // same value serves as the key in `inDoubt`, so adding, looking up and deleting have to use it
    // alike.
    const whose = username || signedIn;
    try {
      const reply = await modifyPassword({
        username: whose,
        password: values.password,
        newPassword: values.newPassword,
      });
      if (reply.code === codeConstants.SUCCESS.code) {
        // A confirmed change settles the doubt. If the name stayed in the set, a later mistyped
        // password would bring up the hint about an earlier change.
        inDoubt.delete(whose);
        message.success(
          isSignedIn
            ? trStr('密码修改成功', 'The password was changed')
            : trStr('密码修改成功，请用新密码登录', 'The password was changed, please sign in with it'),
        );
        setSelfState(false);
      } else if (reply.code === codeConstants.SC_PWDERROR.code) {
        refuse(
          'password',
          inDoubt.has(whose)
            ? trStr(
                '原始密码错误。上次修改可能已经生效，请用新密码登录',
                'The current password is wrong. Your last change may have been made: try to sign in with the new one',
              )
            : trStr('原始密码错误', 'The current password is wrong'),
        );
      } else {
        // Any other code is taken as an objection to the new password, with the server's own words
        // where it sends some.
        refuse('newPassword', reply.message || trStr('密码修改失败', 'The password could not be changed'));
      }
    } catch (failure) {
      // Only these kinds leave open whether the server made the change. Example: a try ends as
      // 'offline' and the name is added; the next try with the same current password returns
      // `SC_PWDERROR`, and the user is told to sign in with the new one instead of just hearing
      // that the password is wrong.
      if (failure instanceof RequestFailure && ['offline', 'silent', 'server'].includes(failure.kind))
        inDoubt.add(whose);
      refuse('newPassword', (failure as Error).message);
    } finally {
      // Runs after success, refusal and failure alike, so the button is released on every path.
      setBusy(false);
    }
  };

  return (
    <Form
      form={form}
      // Keeps its fields apart from those of the form behind the dialog, or the labels would lead there.
      name="passwordChange"
      layout="vertical"
      requiredMark={false}
      initialValues={{ password }}
      scrollToFirstError={{ focus: true }}
      onFinish={submit}
    >
      <input type="text" name="username" autoComplete="username" value={username || signedIn} readOnly hidden />
      <Form.Item
        name="password"
        label={trStr('当前密码', 'Current password')}
        rules={[{ required: true, message: trStr('请输入密码!', 'Please enter the Password!') }]}
      >
        <Input.Password size="large" autoComplete="current-password" autoFocus={!password} />
      </Form.Item>
      <Form.Item
        name="newPassword"
        label={trStr('新密码', 'New password')}
        dependencies={['password']}
        rules={[
          rule,
          { required: true, message: trStr('请输入新密码!', 'Please enter the new password!') },
          { max: 50, message: trStr('密码最多50个字符', 'A password has at most 50 characters') },
          ({ getFieldValue }) => ({
            // Lets an empty value pass, because the `required` rule already reports it and two
            // messages would appear otherwise. `dependencies` runs the check again when the
            // current password is edited after this field was filled.
            validator: async (_, value?: string) => {
              if (value && value === getFieldValue('password')) {
                throw new Error(trStr('新密码不能与当前密码相同', 'The new password must differ from the current one'));
              }
            },
          }),
        ]}
      >
        <PasswordInput hint={hint} size="large" autoComplete="new-password" autoFocus={Boolean(password)} />
      </Form.Item>
      <Form.Item
        name="repeated"
        label={trStr('确认新密码', 'Repeat the new password')}
        dependencies={['newPassword']}
        rules={[
          { required: true, message: trStr('请再次输入新密码!', 'Please enter the new password again!') },
          ({ getFieldValue }) => ({
            // Compares with the new password at the time of the check. Changing the new password
            // afterwards makes this field invalid again through `dependencies`, so an outdated
            // repetition can't be submitted.
            validator: async (_, value?: string) => {
              if (value && value !== getFieldValue('newPassword')) {
                throw new Error(trStr('两次输入的密码不一致', 'The two passwords differ'));
              }
            },
          }),
        ]}
      >
        <Input.Password size="large" autoComplete="new-password" />
      </Form.Item>
      <Button type="primary" size="large" htmlType="submit" block loading={isBusy}>
        {trStr('修改密码', 'Change password')}
      </Button>
    </Form>
  );
}
