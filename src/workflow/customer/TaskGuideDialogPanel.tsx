/*
 * Shows what one customer has to do, has under way and has ended in a dialog of folding sections.
 * Each section reads its own list through the same component, which adds the customer's name to
 * the fixed conditions of that list. Opening a row either leaves the dialog for a task or shows a
 * process, depending on the list.
 */
import { Collapse } from 'antd';
import { Dialog } from '@/components/Dialog';
import { Nothing } from '@/components/Nothing';
import { trStr } from '@/core/utilsI18n';
import { NameLink, RowsView } from '@/lists/rows/RowsPage';
import { useRows } from '@/lists/rows/useRows';
import { openTask } from '../lists/opening';
import { cardOf, columnsNamed, type Row } from '../lists/row';
import { conditionsOf } from '../lists/searching';
import { type WorkList, workLists } from '../lists/workLists';
import { openProcess } from '../progress/openProcess';
import type { CustomerTasksProps } from './useCustomerTasks';

/**
 * The order counts: the first two start unfolded. Collapse mounts a folded section only when it is
 * first opened, so the ended list isn't read before that.
 */
const LISTS: readonly WorkList[] = [workLists.toDo, workLists.underWay, workLists.ended];

/** The tasks and processes of a customer, list by list. */
export default function TaskGuideDialogPanel({ custName, onClose }: CustomerTasksProps) {
  return (
    <Dialog size="full" open title={custName} footer={null} onCancel={onClose}>
      <Collapse
        ghost
        defaultActiveKey={LISTS.slice(0, 2).map(({ path }) => path)}
        items={LISTS.map((list) => ({
          key: list.path,
          label: trStr(...list.title),
          children: <Tasks list={list} custName={custName} onLeave={onClose} />,
        }))}
      />
    </Dialog>
  );
}

function Tasks({ list, custName, onLeave }: { list: WorkList; custName: string; onLeave: () => void }) {
  // The customer's condition is spread last, so it wins over a fixed condition of the list with
  // the same key.
  const rows = useRows(list.read, { conditions: { ...list.always, ...conditionsOf({ custName }) }, pageSize: 10 });
  const open = (row: Row) => {
    // A process opens without onLeave being called, while a task first closes the dialog that it
    // was opened from.
    if (list.opens !== 'task') return void openProcess(row, list.history);
    onLeave();
    openTask(row, list);
  };
  return (
    <RowsView
      rows={rows}
      columns={columnsNamed(list.columns, (row, name) => <NameLink onClick={() => open(row)}>{name}</NameLink>)}
      card={(row) => cardOf(row, list.card, () => open(row))}
      nothing={<Nothing />}
    />
  );
}
