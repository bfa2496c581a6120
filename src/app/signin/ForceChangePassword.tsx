/*
 * Shows the refusal text for an expired password above the form that changes it, with a link back
 * to the sign-in. The account's name comes from the query of the address. Whatever value the form
 * hands to `setSelfState`, the result is the same: the route becomes `/user/login`.
 */
import { Button } from 'antd';
import { codeConstants } from '@/core/constant';
import { hrefOf, replaceRoute } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { PasswordChangeForm } from './PasswordChangeForm';
import { refusalOf } from './refusals';
import { SignInFrame } from './SignInFrame';
import styles from './signin.module.css';

/** Where a sign-in without typing ends when the password has expired. */
export default function ForceChangePassword({ location }: ScreenProps) {
  return (
    <SignInFrame title={trStr('修改密码', 'Change password')}>
      <p className={styles.hint}>{refusalOf({ status: codeConstants.PASSWORD_EXPIRED.code }).text}</p>
      <PasswordChangeForm username={location.query.username} setSelfState={() => replaceRoute('/user/login')} />
      <Button type="link" block className={styles.wayOut} href={hrefOf('/user/login')}>
        {trStr('返回登录', 'Back to the sign-in')}
      </Button>
    </SignInFrame>
  );
}
