/*
 * Shows the password form for the signed-in user and replaces it with an empty one after each
 * successful change.
 */
import { useState } from 'react';
import { Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import { PasswordChangeForm } from './PasswordChangeForm';
import styles from './signin.module.css';

/** Where signed-in users change their password. */
export default function SecurityPage() {
  // Serves as the form's `key`: going from 0 to 1 makes React mount a new form, which drops the
  // typed passwords.
  const [changes, count] = useState(0);
  return (
    <Page name={trStr('修改密码', 'Change password')}>
      <Section>
        <div className={styles.ownPassword}>
          <PasswordChangeForm key={changes} isSignedIn setSelfState={() => count(changes + 1)} />
        </div>
      </Section>
    </Page>
  );
}
