/*
 * Lists the entries booked by hand and brings in new ones, through a form or from a workbook. Both
 * ways end in a new query of this list, and the lines of an entry open from its Details action or,
 * on a phone, from a tap on the row.
 */
import { useRef } from 'react';
import { RowActions } from '@/components/table/RowActions';
import { isPhone } from '@/core/device';
import { trStr } from '@/core/utilsI18n';
import { OPERATION } from '@/engine';
import type { QueryListHandle, WrapColumns } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { type EntryRow, openLines, withSource } from '../entryDialogs';
import { addEntry, importEntries } from '../manualEntries';

const wrapColumns: WrapColumns = (columns) => [
  ...withSource(columns),
  {
    key: OPERATION,
    title: trStr('明细', 'Details'),
    width: 90,
    render: (_, row: EntryRow) => (
      <RowActions actions={[{ text: trStr('明细', 'Details'), onClick: () => openLines(row) }]} />
    ),
  },
];

/** What accounting has booked by hand. */
export default function ManualEntryScreen() {
  const list = useRef<QueryListHandle>(null);
  // Runs through `finally`, so the list is asked again even when nothing was booked.
  // `importEntries` tells its own failures and doesn't pass them on, so this can't be taken as a
  // sign of success.
  const refresh = () => list.current?.onQuery();
  return (
    <QueryList
      ref={list}
      code="handworkBillAdd"
      queryCode="handworkBill"
      single
      noRemoveButton
      isHiddenAddButton
      hideOperationColumn
      wrapColumns={wrapColumns}
      // What is listed are entries, which the form for a new one can't show.
      onClickTableItem={isPhone() ? (row) => void openLines(row as EntryRow) : undefined}
      onAdd={() => addEntry().finally(refresh)}
      doImportExcel={(_, rows) => importEntries(rows).finally(refresh)}
    />
  );
}
