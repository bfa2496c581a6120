/*
 * Shows the signed-in user and a list of what can be set on a phone. The rows of `ROWS` go to
 * pages by their address, while the gesture is set in a dialog and offered only where
 * `canKeepPattern` allows it. The last button hands the username to `signOutOfPhone`, which asks
 * before it does anything.
 */
import { Avatar, Button } from 'antd';
import { List } from 'antd-mobile';
import { navigate } from '@/core/routing/navigation';
import { useStore } from '@/core/store';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import { canKeepPattern } from '../signin/gesture';
import styles from './account.module.css';
import { setUpGesture } from './GestureSetUp';
import { signOutOfPhone } from './signOut';

/**
 * The paths are spelled as in `routes.ts`, capitals included, and also serve as the rows' keys, so
 * none may stand here twice.
 */
const ROWS = [
  ['基本设置', 'Basic settings', '/App/auth/account/settings/base'],
  ['安全设置', 'Security', '/App/auth/Account/settings/security'],
  ['使用条款', 'Terms of use', '/App/auth/Account/settings/clientTermsOfUse'],
  ['隐私声明', 'Privacy statement', '/App/auth/account/settings/clientPrivacyNotice'],
] as const;

/** Who is signed in on a phone, what can be set, and the way out. */
export default function PhoneSettings() {
  // The direct organization goes before the first of the others; without an avatar, the first
  // letter of the name is shown.
  const { name, username, organizations, directOrganization, avatar } = useStore(({ user }) => user.currentUser);
  return (
    <div className={styles.phone}>
      <header>
        <Avatar size={52} src={avatar || undefined}>
          {name.slice(0, 1)}
        </Avatar>
        <div>
          <b>{name}</b>
          <small>{englishIfKnown((directOrganization ?? organizations[0])?.organizationName ?? '')}</small>
        </div>
      </header>
      <List>
        {ROWS.map(([chinese, english, path]) => (
          <List.Item key={path} arrow onClick={() => navigate(path)}>
            {trStr(chinese, english)}
          </List.Item>
        ))}
        {canKeepPattern() && (
          <List.Item arrow onClick={() => void setUpGesture()}>
            {trStr('手势密码', 'Gesture')}
          </List.Item>
        )}
      </List>
      <footer>
        <Button block danger onClick={() => void signOutOfPhone(username)}>
          {trStr('退出账号', 'Sign out')}
        </Button>
      </footer>
    </div>
  );
}
