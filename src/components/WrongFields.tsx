import { ExclamationCircleFilled } from '@ant-design/icons';
import { trStr } from '@/core/utilsI18n';
import styles from './wrongFields.module.css';

interface Props {
  count: number;
  /** Leads to the first of them. */
  onClick: () => void;
}

/** Says in the foot of a page how many of its fields are to be mended; nothing when all are right. */
export const WrongFields = ({ count, onClick }: Props) =>
  count > 0 && (
    <button type="button" className={styles.note} onClick={onClick}>
      <ExclamationCircleFilled />
      <span>{trStr(`${count} 项需要修改`, count === 1 ? '1 field to correct' : `${count} fields to correct`)}</span>
    </button>
  );
