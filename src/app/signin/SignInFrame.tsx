/*
 * Lays out the shared surroundings of the pages in this folder: background and brand on one side,
 * language choice, optional heading, content and footer on the other. Texts and pictures come from
 * `systemProfile`, while the page itself is passed in as `children`.
 */
import type { ReactNode } from 'react';
import SelectLang from '@/components/SelectLang';
import { useLanguage } from '@/core/language';
import { systemProfile } from '@/core/systemProfile';
import styles from './signin.module.css';

interface Props {
  title?: ReactNode;
  /** Draws the page anew after a change of the language. */
  refreshCur?: () => void;
  children: ReactNode;
}

/** The picture, the system's name and the footer around every page that stands before the back office. */
export function SignInFrame({ title, refreshCur, children }: Props) {
  // Called for its effect alone; the result is not used.
  useLanguage();
  // Read during rendering and not once at import, so values set on the profile later appear with
  // the next render.
  const { systemName, systemSlogan, systemNameColor, systemNameFontSize, systemNameFontFamily } = systemProfile;
  return (
    <div className={styles.page}>
      <div className={styles.scene} style={{ backgroundImage: `url("${systemProfile.loginPageBackgroundImages}")` }}>
        <div className={styles.brand}>
          <img src={systemProfile.logo} alt="" />
          <strong style={{ color: systemNameColor, fontSize: systemNameFontSize, fontFamily: systemNameFontFamily }}>
            {systemName}
          </strong>
          {systemSlogan && <span>{systemSlogan}</span>}
        </div>
      </div>
      <main className={styles.side}>
        <div className={styles.language}>
          <SelectLang from="login" refreshCur={refreshCur} />
        </div>
        <div className={styles.content}>
          {title && <h1>{title}</h1>}
          {children}
        </div>
        <footer>
          {systemProfile.systemCopyright} · {systemProfile.servicePhoneNo}
        </footer>
      </main>
    </div>
  );
}
