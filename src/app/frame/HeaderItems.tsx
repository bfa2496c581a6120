/*
 * Draws what the header offers beside the tabs: the items found in other folders, the icon legend,
 * the choice of language and the user's menu. On a phone the languages move into that menu. Its
 * entries share one handler, `choose`, which tells them apart by their key. Signing out and
 * changing the language first ask `maySignOut` or `mayReload`, and a no leaves everything as it
 * is.
 */
import { LockOutlined, LogoutOutlined, UserOutlined } from '@ant-design/icons';
import { Avatar, type MenuProps } from 'antd';
import HeaderDropdown from '@/components/HeaderDropdown';
import IconLegend from '@/components/IconLegend';
import SelectLang from '@/components/SelectLang';
import { LANGUAGES, type Language, setLanguage, useLanguage } from '@/core/language';
import { dispatch, useStore } from '@/core/store';
import { mayReload, maySignOut } from '@/core/unsaved';
import { trStr } from '@/core/utilsI18n';
import { itemsFrom } from '../items';
import { openMenu } from '../menuTab';
import styles from './frame.module.css';

/** A file `headerItem.tsx` in any folder puts its default export into the header, as the messages do. */
const Items = itemsFrom(import.meta.glob('/src/**/headerItem.tsx'));

export function HeaderItems({ isPhone }: { isPhone: boolean }) {
  return (
    <div className={styles.items}>
      <Items />
      <IconLegend />
      {!isPhone && <SelectLang mayReload={mayReload} />}
      <UserMenu isPhone={isPhone} />
    </div>
  );
}

/** The account settings of the signed-in user. */
const OWN_PAGES = {
  '/App/auth/account/settings/base': [<UserOutlined key="icon" />, '个人信息', 'My account'],
  '/App/auth/Account/settings/security': [<LockOutlined key="icon" />, '修改密码', 'Change password'],
} as const;

function UserMenu({ isPhone }: { isPhone: boolean }) {
  const { name, username, organizations, directOrganization, avatar } = useStore(({ user }) => user.currentUser);
  const language = useLanguage();
  const organization = (directOrganization ?? organizations[0])?.organizationName;

  // The keys are of three kinds: `signOut`, an address from `OWN_PAGES`, and otherwise a language,
  // so a new kind of entry needs its branch before the last one.
  const choose: MenuProps['onClick'] = async ({ key }) => {
    if (key === 'signOut') {
      if (await maySignOut()) await dispatch({ type: 'login/logout', payload: { username } });
    } else if (key in OWN_PAGES) {
      const [, chinese, english] = OWN_PAGES[key as keyof typeof OWN_PAGES];
      openMenu({ id: key, name: trStr(chinese, english), url: key, uniqueUrl: true });
    } else if (key !== language && (await mayReload())) {
      // This has to come before the reload, which ends the running script. Choosing the present
      // language does neither.
      setLanguage(key as Language);
      window.location.reload();
    }
  };
  const languages = Object.entries(LANGUAGES).map(([key, label]) => ({ key, label }));

  // A user without an organization gets the name alone, without the dot. `selectedKeys` finds an
  // entry to mark only on a phone, where the languages are listed.
  return (
    <HeaderDropdown
      placement="bottomRight"
      trigger={['click']}
      menu={{
        selectedKeys: [language],
        onClick: choose,
        items: [
          { type: 'group', label: [name, organization].filter(Boolean).join(' · ') },
          ...(isPhone ? languages : []),
          ...Object.entries(OWN_PAGES).map(([key, [icon, chinese, english]]) => ({
            key,
            icon,
            label: trStr(chinese, english),
          })),
          { key: 'signOut', icon: <LogoutOutlined />, label: trStr('退出登录', 'Sign out') },
        ],
      }}
    >
      <button type="button" className={styles.user} aria-label={name}>
        <Avatar size={26} src={avatar || undefined}>
          {name.slice(0, 1)}
        </Avatar>
        {!isPhone && <span>{name}</span>}
      </button>
    </HeaderDropdown>
  );
}
