/*
 * Lists withdrawals without any means to add, remove or select them. The columns that the list
 * brings are wrapped: the contract code becomes a link to the contract, and a last column offers
 * to view the withdrawal. Both open a record page that is readonly.
 */
import type { BusinessDocument } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { actionsColumn } from '@/engine';
import { linked } from '@/lists/columnHelpers';
import type { ListRow, WrapColumns } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { openRecordPage } from '@/lists/recordDialog';
import { ContractRecord } from '../view/ContractRecord';
import { WithdrawalRecord } from '../view/WithdrawalRecord';

/** All that was drawn, with its contract. Here it is only read. */
export default function FinancingWithdrawalQueryList() {
  return (
    <QueryList
      queryCode="financingWithdrawalQuery"
      serviceName="financing"
      noAddButton
      noRemoveButton
      hideSelection
      hideOperationColumn
      wrapColumns={withDetails}
    />
  );
}

const withDetails: WrapColumns = (columns, { component }) => [
  ...linked(columns, { column: 'paperContractCode', opens: openContract }, component),
  actionsColumn(80, (row) => [{ text: trStr('查看', 'View'), onClick: () => openWithdrawal(row) }]),
];

/**
 * The withdrawal is opened by the id of the row, whereas the contract below is opened by its
 * uniqueId.
 */
const openWithdrawal = ({ id }: ListRow) =>
  openRecordPage(trStr('提款信息', 'Withdrawal'), (page) => <WithdrawalRecord ref={page} id={id} readonlyPage />);

/** As it is in force, also while it is being adjusted. */
function openContract({ contract }: ListRow): void {
  // A row may come without its contract; the empty object then leaves uniqueId undefined and the
  // click does nothing. The commitId goes along to say which state of the contract is meant.
  const { uniqueId, commitId } = (contract ?? {}) as Partial<BusinessDocument>;
  if (!uniqueId) return;
  openRecordPage(trStr('融资合同', 'Financing contract'), (page) => (
    <ContractRecord ref={page} id={uniqueId} commitId={commitId} readonlyPage />
  ));
}
