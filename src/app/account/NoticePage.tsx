import type { ReactNode } from 'react';
import { Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { PrivacyStatementText, privacyTitle, TermsOfUseText, termsTitle } from '../signin/notices';

const notice = (title: () => string, Text: () => ReactNode) => () => (
  <Page name={title()}>
    <Section>
      <Text />
    </Section>
  </Page>
);

/** What users have accepted, to be read again. */
export const TermsPage = notice(termsTitle, TermsOfUseText);
export const PrivacyPage = notice(privacyTitle, PrivacyStatementText);
