/*
 * Opens a dialog that reads a record and then draws it, with placeholder rows while loading and a
 * way to retry after a failure. Callers supply only the title, the reading and the drawing.
 */
import type { ReactNode } from 'react';
import { Dialog } from '@/components/Dialog';
import { LoadingRows } from '@/components/LoadingRows';
import { useLookUp } from '@/components/lookUp';
import { ReadFailure } from '@/components/ReadFailure';
import { openDialog } from '@/core/dialogs';
import styles from './access.module.css';

interface Shown<T> {
  title: string;
  read: () => Promise<T>;
  draw: (value: T) => ReactNode;
  size?: 'form' | 'full';
}

/** Shows a record that can only be looked at here, and is read when it is opened; `draw` gives `Section`s. */
export const showDetails = <T,>(shown: Shown<T>): void =>
  void openDialog((close) => <Details {...shown} close={() => close()} />);

function Details<T>({ title, read, draw, size = 'form', close }: Shown<T> & { close: () => void }) {
  // The key is constant, as each dialog shows one record. The value is compared with undefined, so
  // `draw` also gets values such as null or 0, but nothing is drawn if `read` yields undefined.
  const { value, isLoading, hasFailed, failure, retry } = useLookUp('', read);
  return (
    <Dialog size={size} open title={title} footer={null} onCancel={close}>
      {isLoading && <LoadingRows rows={4} columns={2} />}
      {hasFailed && <ReadFailure failure={failure} retry={retry} />}
      {value !== undefined && <div className={styles.sheet}>{draw(value)}</div>}
    </Dialog>
  );
}
