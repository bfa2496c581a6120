/*
 * Lists what was drawn under one contract and opens a withdrawal, new or stored, as a record page.
 * Each store in that page reaches back through the list's handle and makes it query again, so that
 * the row shows what was saved. Nothing can be removed from here.
 */
import { useRef } from 'react';
import { trStr } from '@/core/utilsI18n';
import { actionsColumn } from '@/engine';
import type { QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { openRecordPage } from '@/lists/recordDialog';
import { WithdrawalRecord } from './WithdrawalRecord';

/** What was drawn under a contract. Each opening shows a fresh page. */
export function WithdrawalHistory({ contractId }: { contractId: string }) {
  const list = useRef<QueryListHandle>(null);
  // Without an id the page begins a new withdrawal. The contractId goes along either way, which
  // spares the record from looking its contract up.
  const open = (id?: string) =>
    openRecordPage(trStr('提款信息', 'Withdrawal'), (page) => (
      <WithdrawalRecord ref={page} id={id} contractId={contractId} onStored={() => void list.current?.onQuery()} />
    ));
  return (
    <QueryList
      ref={list}
      queryCode="financingWithdrawalHistory"
      code="financingWithdrawal"
      serviceName="financing"
      condition={{ contractId }}
      onAdd={() => open()}
      noRemoveButton
      appendColumns={[
        actionsColumn(110, ({ id }) => [{ text: trStr('详细信息', 'Details'), onClick: () => open(id) }]),
      ]}
    />
  );
}
