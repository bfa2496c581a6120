import styles from './loadingRows.module.css';

/** Grey bars in place of rows that are still coming; `columns` of them side by side. */
export const LoadingRows = ({ rows = 8, columns = 5 }: { rows?: number; columns?: number }) => (
  <div className={styles.rows} role="progressbar">
    {Array.from({ length: rows }, (_, row) => (
      <div key={row}>
        {Array.from({ length: columns }, (_, column) => (
          <i key={column} />
        ))}
      </div>
    ))}
  </div>
);
