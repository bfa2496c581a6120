/*
 * Lists entries and takes them back, one from its row or several from the selection. Both ways go
 * through `reverse`, which leaves the checks, the question for the day and the messages to
 * `reverseEntries`, and queries the list again only if that answers true.
 */
import { useRef } from 'react';
import { trStr } from '@/core/utilsI18n';
import { actionsColumn } from '@/engine';
import type { QueryListHandle, WrapColumns } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { type EntryRow, openLines, withSource } from '../entryDialogs';
import { reverseEntries } from '../reversing';

/** Entries that can be taken back, one by one or together. */
export default function RecoilManagement() {
  const list = useRef<QueryListHandle>(null);
  const reverse = async (rows: readonly EntryRow[], onAsked?: () => void) => {
    if (await reverseEntries(rows, onAsked)) await list.current?.onQuery({ pageFlag: true });
  };
  // The rows are read before the callback empties the selection, so the reversal still has them.
  // The callback runs when the dialog opens: an objection before that leaves the selection in
  // place, while cancelling the dialog doesn't bring it back.
  const batchRecoil = () =>
    reverse((list.current?.state.selectedRows ?? []) as EntryRow[], () => list.current?.onSelectChange([], []));

  // Only `reverseState` "0" offers the reversal; any other value shows the disabled text.
  const wrapColumns: WrapColumns = (columns) => [
    ...withSource(columns),
    actionsColumn(160, (row: EntryRow) => [
      { text: trStr('会计分录', 'Check'), onClick: () => openLines(row) },
      row.reverseState === '0'
        ? { text: trStr('反冲', 'Recoil'), onClick: () => reverse([row]) }
        : { text: trStr('已反冲', 'Reversed'), disabled: true, onClick: () => undefined },
    ]),
  ];

  return (
    <QueryList
      ref={list}
      queryCode="recoilManagement"
      noAddButton
      noRemoveButton
      hideIndexColumn
      hideOperationColumn
      wrapColumns={wrapColumns}
      wrapExportDataSource={(rows, _, selected) => (selected.length ? selected : rows)}
      offered={{ batchRecoil }}
    />
  );
}
