import type { ReactNode } from 'react';

const MOST_NAMED = 8;

/** The formulas that use what is about to be deleted. */
export const ReaderNames = ({ readers }: { readers: readonly string[] }): ReactNode => (
  <ul>
    {readers.slice(0, MOST_NAMED).map((reader) => (
      <li key={reader}>{reader}</li>
    ))}
    {readers.length > MOST_NAMED && <li>…</li>}
  </ul>
);
