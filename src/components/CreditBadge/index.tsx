import styles from './creditBadge.module.css';

/** Marks entries that come from the credit bureau. */
const CreditBadge = ({ text }: { text?: string }) => (
  <span className={text ? styles.badge : `${styles.badge} ${styles.reduced}`}>{text ?? '征'}</span>
);

export default CreditBadge;
