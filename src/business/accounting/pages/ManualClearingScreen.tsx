/*
 * Lists entry lines and hands the selected ones to `clearAccount`, which checks them, asks for the
 * day and tells the outcome. An export takes the selected rows, or all of them if none is
 * selected.
 */
import { useRef } from 'react';
import type { QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { type EntryRow, openLines } from '../entryDialogs';
import { clearAccount } from '../manualEntries';

/** Lines that settle each other are cleared by hand. */
export default function ManualClearingScreen() {
  const list = useRef<QueryListHandle>(null);
  const handleSend = async () => {
    // A refusal, a cancelled form and a failure all answer false; the selection then stays, so the
    // user can correct it or try again.
    if (!(await clearAccount(list.current?.state.selectedRows ?? []))) return;
    // Dropped before the query, so that lines just cleared don't stay selected for the next
    // clearing.
    list.current?.onResetSelectRow();
    await list.current?.onQuery();
  };
  return (
    <QueryList
      ref={list}
      queryCode="documentDetailQuery"
      noAddButton
      noRemoveButton
      hideIndexColumn
      hideOperationColumn
      link={{ column: 'documentNo', opens: (row) => openLines(row as EntryRow) }}
      wrapExportDataSource={(rows, _, selected) => (selected.length ? selected : rows)}
      refData={{ handleSend }}
      offered={{ handleSend }}
    />
  );
}
