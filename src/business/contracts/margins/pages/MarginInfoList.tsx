import { trStr } from '@/core/utilsI18n';
import { actionsColumn } from '@/engine';
import { openForm } from '@/forms/openForm';
import { linked } from '@/lists/columnHelpers';
import type { ListRow, WrapColumns } from '@/lists/contract';
import { FlowStartPage } from '@/workflow/start/pages/FlowStartPage';

/** The deposits of all loans. What a customer owes is deducted from one of them. */
export default function MarginInfoList() {
  return (
    <FlowStartPage
      procDefId="marginDeduction:marginDeduction"
      title={['保证金管理', 'Deposits']}
      wrapColumns={withDetails}
    />
  );
}

const OF_ROW = 'activationId={loanId}&payer={payer}';

/** The amounts say how they came about, and each row what happened to it altogether. */
const withDetails: WrapColumns = (columns, { component }) => {
  const collected = { column: 'marginCollectAmount', opens: `/Contract/marginFills?${OF_ROW}` };
  const left = { column: 'marginRemain', opens: `/Contract/marginOffsets?${OF_ROW}` };
  return [
    ...linked(linked(columns, collected, component), left, component),
    actionsColumn(120, (row) => [{ text: trStr('详情', 'Details'), onClick: () => showMoves(row) }]),
  ];
};

const showMoves = async ({ margin }: ListRow) =>
  void openForm({
    code: 'marginDetail',
    service: 'contract',
    title: ['抵扣/退还/补足明细', 'What went in and out'],
    values: { marginDetails: margin },
    readonly: true,
  });
