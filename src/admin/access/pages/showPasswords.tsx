/*
 * Shows a dialog with the new passwords it is handed, each beside the name and account of its user
 * and ready to be copied. It returns at once, so the caller doesn't learn when the dialog is
 * closed.
 */
import { Typography } from 'antd';
import { Field, Fields } from '@/components/Fields';
import { modal } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { DrawnPassword } from '../UserService';

/** New passwords that could not be mailed. They are nowhere else: whoever closes this has passed them on. */
export function showPasswords(passwords: readonly DrawnPassword[]): void {
  // An empty list would still open the dialog, with its text and nobody below, so callers check
  // the length first, as `resetPassword` in the user list does.
  modal.info({
    icon: null,
    title: trStr('请转告新密码', 'Please pass on the new passwords'),
    content: (
      <>
        <Typography.Paragraph type="secondary">
          {trStr(
            '以下用户没有邮箱。新密码只显示这一次。',
            'These users have no e-mail address. The new passwords are shown only now.',
          )}
        </Typography.Paragraph>
        <Fields>
          {passwords.map(({ username, name, password }) => (
            <Field
              key={username}
              size="full"
              label={`${name} ${username}`}
              text={<Typography.Text copyable>{password}</Typography.Text>}
            />
          ))}
        </Fields>
      </>
    ),
    okText: trStr('已转告', 'Passed on'),
  });
}
