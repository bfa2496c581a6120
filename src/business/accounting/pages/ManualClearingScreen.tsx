import { useRef } from 'react';
import { linked } from '@/lists/columnHelpers';
import type { QueryListHandle, WrapColumns } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { type EntryRow, openLines } from '../entryDialogs';
import { clearAccount } from '../manualEntries';

const wrapColumns: WrapColumns = (columns, { component }) =>
  linked(columns, { column: 'documentNo', opens: (row) => openLines(row as EntryRow) }, component);

/** Lines that settle each other are cleared by hand. */
export default function ManualClearingScreen() {
  const list = useRef<QueryListHandle>(null);
  const handleSend = async () => {
    if (await clearAccount(list.current?.state.selectedRows ?? [])) await list.current?.onQuery();
  };
  return (
    <QueryList
      ref={list}
      code="accountingEntry"
      queryCode="documentDetailQuery"
      noAddButton
      noRemoveButton
      hideIndexColumn
      hideOperationColumn
      wrapColumns={wrapColumns}
      wrapExportDataSource={(rows, _, selected) => (selected.length ? selected : rows)}
      refData={{ handleSend }}
      offered={{ handleSend }}
    />
  );
}
