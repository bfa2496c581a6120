/*
 * Shows the consent checkbox with two links that open their texts in one shared dialog. The caller
 * owns `checked` and `refused`; which text is chosen and whether the dialog is open is kept here.
 * Opening a text doesn't tick the box.
 */
import { Button, Checkbox, Modal } from 'antd';
import { useState } from 'react';
import { trStr } from '@/core/utilsI18n';
import { PrivacyStatementText, privacyTitle, TermsOfUseText, termsTitle } from './notices';
import styles from './signin.module.css';

/**
 * The links and the dialog both read this table, so another text needs an entry here and a link
 * below.
 */
const TEXTS = {
  privacyStatement: { title: privacyTitle, Text: PrivacyStatementText },
  richTextWidget: { title: termsTitle, Text: TermsOfUseText },
};

interface Props {
  checked: boolean;
  /** Why the sign-in waits for it. */
  refused: string;
  onChange: (checked: boolean) => void;
}

/** The privacy statement and the terms of use: to accept, and to read. */
export function Consent({ checked, refused, onChange }: Props) {
  // Keeps its value when the dialog closes, so the text doesn't change while the dialog fades out.
  const [richTextType, show] = useState<keyof typeof TEXTS>('privacyStatement');
  const [isOpen, setOpen] = useState(false);
  const { title, Text } = TEXTS[richTextType];
  const link = (type: keyof typeof TEXTS) => (
    <Button
      type="link"
      className={styles.link}
      onClick={() => {
        show(type);
        setOpen(true);
      }}
    >
      {TEXTS[type].title()}
    </Button>
  );
  return (
    <div className={styles.consent}>
      <Checkbox
        checked={checked}
        aria-describedby={refused ? 'consentRefused' : undefined}
        onChange={({ target }) => onChange(target.checked)}
      >
        {trStr('我已阅读并同意', 'I have read and accept the')}
      </Checkbox>
      {link('privacyStatement')}
      {trStr('和', ' and ')}
      {link('richTextWidget')}
      {refused && (
        <div id="consentRefused" role="alert" className={styles.refused}>
          {refused}
        </div>
      )}
      <Modal open={isOpen} title={title()} footer={null} width={760} onCancel={() => setOpen(false)}>
        <Text />
      </Modal>
    </div>
  );
}
