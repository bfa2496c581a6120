import { ExclamationCircleFilled } from '@ant-design/icons';
import { Button } from 'antd';
import { trStr } from '@/core/utilsI18n';
import styles from './instead.module.css';

interface Props {
  retry: () => void;
  /** What the server or the network said. */
  reason?: string;
}

/** Stands in the place of what could not be read, which must not pass for "there is nothing". */
export const ReadFailure = ({ retry, reason }: Props) => (
  <div className={styles.instead} role="alert">
    <p className={styles.failure}>
      <ExclamationCircleFilled /> {trStr('读取失败', 'Could not be read')}
    </p>
    {reason && <p className={styles.reason}>{reason}</p>}
    <Button onClick={retry}>{trStr('重试', 'Try again')}</Button>
  </div>
);
