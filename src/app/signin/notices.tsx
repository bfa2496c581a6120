/** The privacy notice and the terms of use: pages of the operator, shown where users accept or look them up. */
import { systemProfile } from '@/core/systemProfile';
import { isEnglish, trStr } from '@/core/utilsI18n';
import styles from './signin.module.css';

/** The pages are the operator's own, so they are drawn apart, where no script of theirs runs. */
function Notice({ address, title }: { address: string; title: string }) {
  return (
    <div className={styles.notice}>
      <iframe src={isEnglish() ? `${address}#en` : address} title={title} sandbox="" />
    </div>
  );
}

export const privacyTitle = () => trStr('隐私声明', 'Privacy statement');
export const termsTitle = () => trStr('使用条款', 'Terms of use');

export const PrivacyStatementText = () => <Notice address={systemProfile.client_privacy} title={privacyTitle()} />;
export const TermsOfUseText = () => <Notice address={systemProfile.client_TOU} title={termsTitle()} />;
