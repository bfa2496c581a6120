import { Popup } from 'antd-mobile';
import { trStr } from '@/core/utilsI18n';
import { conditionsOf } from '../lists/searching';
import { TaskCards } from '../lists/TaskCards';
import { type WorkList, workLists } from '../lists/workLists';
import styles from './customer.module.css';
import type { CustomerTasksProps } from './useCustomerTasks';

/** What the user still has to do for a customer, on a phone. */
export default function TaskGuidePhoneList({ custName, onClose }: CustomerTasksProps) {
  const { toDo } = workLists;
  const list: WorkList = { ...toDo, always: { ...toDo.always, ...conditionsOf({ custName }) } };
  return (
    <Popup visible showCloseButton onMaskClick={onClose} onClose={onClose} bodyClassName={styles.list}>
      <h2>{trStr(...toDo.title)}</h2>
      <TaskCards list={list} onReset={onClose} />
    </Popup>
  );
}
