import { useRef } from 'react';
import { RowActions } from '@/components/table/RowActions';
import { trStr } from '@/core/utilsI18n';
import { OPERATION } from '@/engine';
import type { ListRow, QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { openRecordPage } from '@/lists/recordDialog';
import { WithdrawalRecord } from './WithdrawalRecord';

/** What was drawn under a contract. Each opening shows a fresh page. */
export function WithdrawalHistory({ contractId }: { contractId: string }) {
  const list = useRef<QueryListHandle>(null);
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
        {
          key: OPERATION,
          title: trStr('操作', 'Actions'),
          width: 110,
          render: (_, { id }: ListRow) => (
            <RowActions actions={[{ text: trStr('详细信息', 'Details'), onClick: () => open(id) }]} />
          ),
        },
      ]}
    />
  );
}
