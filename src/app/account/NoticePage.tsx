import type { ReactNode } from 'react';
import { Page } from '@/components/Page';
import { usePhone } from '@/core/device';
import { PrivacyStatementText, privacyTitle, TermsOfUseText, termsTitle } from '../signin/notices';
import styles from './account.module.css';

const notice = (title: () => string, Text: () => ReactNode) =>
  function NoticePage() {
    // On a phone the bar above says the same.
    const name = usePhone() ? undefined : title();
    return (
      <Page name={name}>
        <div className={styles.notice}>
          <Text />
        </div>
      </Page>
    );
  };

/** What users have accepted, to be read again. */
export const TermsPage = notice(termsTitle, TermsOfUseText);
export const PrivacyPage = notice(privacyTitle, PrivacyStatementText);
