import { LogoutOutlined } from '@ant-design/icons';
import { Avatar, type MenuProps } from 'antd';
import HeaderDropdown from '@/components/HeaderDropdown';
import IconLegend from '@/components/IconLegend';
import SelectLang from '@/components/SelectLang';
import { LANGUAGES, type Language, setLanguage, useLanguage } from '@/core/language';
import { dispatch, useStore } from '@/core/store';
import { mayReload, maySignOut } from '@/core/unsaved';
import { trStr } from '@/core/utilsI18n';
import { itemsFrom } from '../items';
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

function UserMenu({ isPhone }: { isPhone: boolean }) {
  const { name, username, organizations, directOrganization } = useStore(({ user }) => user.currentUser);
  const language = useLanguage();
  const organization = (directOrganization ?? organizations[0])?.organizationName;

  const choose: MenuProps['onClick'] = async ({ key }) => {
    if (key === 'signOut') {
      if (await maySignOut()) await dispatch({ type: 'login/logout', payload: { username } });
    } else if (key !== language && (await mayReload())) {
      setLanguage(key as Language);
      window.location.reload();
    }
  };
  const languages = Object.entries(LANGUAGES).map(([key, label]) => ({ key, label }));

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
          { key: 'signOut', icon: <LogoutOutlined />, label: trStr('退出登录', 'Sign out') },
        ],
      }}
    >
      <button type="button" className={styles.user} aria-label={name}>
        <Avatar size={26}>{name.slice(0, 1)}</Avatar>
        {!isPhone && <span>{name}</span>}
      </button>
    </HeaderDropdown>
  );
}
