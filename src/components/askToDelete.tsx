import { ask } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import styles from './askToDelete.module.css';

export interface Deleted {
  name: string;
  /** What people call it by besides: its number. */
  number?: string;
}

const NAMED = 5;

/**
 * Asks before records are deleted, and names them. Given `remove`, the question stays, busy, until that is done; when it
 * fails, the user hears of it, and the answer is no.
 */
export async function askToDelete(
  records: readonly Deleted[],
  question = trStr(
    `确定要删除这${records.length}项吗?`,
    records.length === 1 ? 'Delete this item?' : `Delete these ${records.length} items?`,
  ),
  remove?: () => Promise<unknown>,
): Promise<boolean> {
  let isDone = true;
  const tell = (failure: unknown) => {
    isDone = false;
    tellFailure(failure);
  };
  const named = records.filter(({ name, number }) => name || number);
  const isWanted = await ask({
    onOk: remove && (() => remove().catch(tell)),
    title: trStr('删除', 'Delete'),
    content: (
      <>
        {question}
        <ul className={styles.records}>
          {named.slice(0, NAMED).map(({ name, number }, at) => (
            <li key={at}>
              <b>{name}</b> {number}
            </li>
          ))}
          {records.length > Math.min(named.length, NAMED) && named.length > 0 && <li>…</li>}
        </ul>
      </>
    ),
    okText: trStr('删除', 'Delete'),
    okButtonProps: { danger: true },
    autoFocusButton: 'cancel',
  });
  return isWanted && isDone;
}
