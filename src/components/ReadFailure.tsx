import { ExclamationCircleFilled } from '@ant-design/icons';
import { Button } from 'antd';
import { RequestFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import styles from './instead.module.css';

interface Props {
  retry: () => void;
  /** What was caught, or what the server said. */
  failure?: unknown;
}

/** Stands in the place of what could not be read, which must not pass for "there is nothing". */
export function ReadFailure({ retry, failure }: Props) {
  if (isFinal(failure)) {
    return (
      <div className={styles.instead} role="alert">
        <p>
          {failure.kind === 'missing' && !failure.details.said
            ? trStr('该记录不存在，或已被删除', 'This record does not exist, or was deleted')
            : failure.message}
        </p>
      </div>
    );
  }
  const reason = failure instanceof Error ? failure.message : failure;
  return (
    <div className={styles.instead} role="alert">
      <p className={styles.failure}>
        <ExclamationCircleFilled /> {trStr('读取失败', 'Could not be read')}
      </p>
      {typeof reason === 'string' && <p className={styles.reason}>{reason}</p>}
      <Button onClick={retry}>{trStr('重试', 'Try again')}</Button>
    </div>
  );
}

/** What doesn't exist, or isn't for this user, won't come however often it is asked for. */
const isFinal = (failure: unknown): failure is RequestFailure =>
  failure instanceof RequestFailure && (failure.kind === 'missing' || failure.kind === 'forbidden');
