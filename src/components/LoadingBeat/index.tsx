import styles from './loadingBeat.module.css';

/** Beating balls, for what takes its time. */
export default function LoadingBeat() {
  return (
    <span className={styles.beat} role="progressbar">
      <i />
      <i />
      <i />
    </span>
  );
}
