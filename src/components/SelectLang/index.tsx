import { CaretDownOutlined } from '@ant-design/icons';
import { LANGUAGES, type Language, setLanguage, useLanguage } from '@/core/language';
import { trStr } from '@/core/utilsI18n';
import HeaderDropdown from '../HeaderDropdown';
import styles from './selectLang.module.css';

interface Props {
  className?: string;
  /** Called after the change. */
  refreshCur?: () => void;
  /** "login": the page draws itself anew; everywhere else it is loaded again. */
  from?: string;
  /** Asks before the page is loaded again, since that loses what was typed. */
  mayReload?: () => Promise<boolean>;
}

/** Switches the language of the whole client. */
export default function SelectLang({ className = '', refreshCur, from, mayReload }: Props) {
  const current = useLanguage();
  const choose = async (language: Language) => {
    if (language === current || !((await mayReload?.()) ?? true)) return;
    setLanguage(language);
    refreshCur?.();
    if (from !== 'login') window.location.reload();
  };
  return (
    <HeaderDropdown
      placement="bottomRight"
      trigger={['click']}
      menu={{
        items: Object.entries(LANGUAGES).map(([key, label]) => ({ key, label })),
        selectedKeys: [current],
        onClick: ({ key }) => void choose(key as Language),
      }}
    >
      <button type="button" className={`${styles.trigger} ${className}`}>
        {LANGUAGES[current]} <CaretDownOutlined title={trStr('语言', 'Language')} />
      </button>
    </HeaderDropdown>
  );
}
