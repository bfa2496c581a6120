/*
 * Shows the open work of one customer in a drawer that rises from the bottom, narrowing the
 * general to-do list to that customer and leaving the cards to the shared component.
 */
import { Drawer } from 'antd';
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
    <Drawer
      open
      placement="bottom"
      size="80%"
      title={trStr(...toDo.title)}
      classNames={{ body: styles.list }}
      onClose={onClose}
    >
      <TaskCards list={list} onReset={onClose} />
    </Drawer>
  );
}
