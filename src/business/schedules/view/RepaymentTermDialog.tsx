/*
 * Lists the coming terms and lets the user spread an overpaid amount over them. The rows are
 * copied into local state, each typed amount is worked through the whole list by the carry-over,
 * and the result leaves only when the user confirms. Without a confirm function the same table is
 * merely read.
 */
import { useState } from 'react';
import { paramUtil } from '@/admin/params';
import { type EditableColumn, EditableRows } from '@/components/EditableRows';
import { useLookUp } from '@/components/lookUp';
import { Foot } from '@/components/Page';
import { usePhone } from '@/core/device';
import { trStr } from '@/core/utilsI18n';
import { type CarriedTerm, carryOver } from '../carryOver';

interface Props {
  balanceDisposalInfo: { balanceOnAccountList: readonly CarriedTerm[] };
  /** Gets all rows; whoever opened it checks their sum. Without it they are only read. */
  confirm?: (rows: readonly CarriedTerm[]) => unknown;
  /**
   * Called by the close button alone; after confirming, closing is up to the caller.
   */
  balanceDisposalClose: () => void;
}

/** What a phone has room for. */
const ON_PHONE = ['term', 'planPayDate', 'onAccountAmount'];

/** How much of what a customer paid too much goes into which of the next terms. */
export default function RepaymentTermDialog({ balanceDisposalInfo, confirm, balanceDisposalClose }: Props) {
  const isPhone = usePhone();
  // Starts from the caller's list and then lives here: closing without confirming drops what was
  // typed, and a later change of the prop is not taken over.
  const [rows, setRows] = useState(balanceDisposalInfo.balanceOnAccountList);
  const kinds = useLookUp('amountType', () => paramUtil.get('amountType'));
  // Columns marked as shown cannot be typed in. The carried amount is the one exception, and only
  // when there is someone to confirm it.
  const columns: EditableColumn<CarriedTerm>[] = [
    { field: 'term', title: trStr('期次', 'Term'), kind: 'whole', width: 70, isShown: true },
    { field: 'planPayDate', title: trStr('计划收款日', 'Due'), kind: 'day', width: 120, isShown: true },
    {
      field: 'amountType',
      title: trStr('还款类型', 'Kind'),
      kind: 'choice',
      width: 100,
      isShown: true,
      options: kinds.value?.map(({ name, title }) => ({ value: name, label: title })),
    },
    { field: 'planCollectAmount', title: trStr('应还款额', 'Amount due'), kind: 'amount', width: 140, isShown: true },
    {
      field: 'onAccountAmount',
      title: trStr('转下期金额', 'Carried over'),
      kind: 'amount',
      width: 180,
      isShown: !confirm,
    },
  ];
  // A change replaces the whole list with what the carry-over returns, as one amount may bear on
  // other rows. It works on the latest state, so quick changes in a row build on each other. A
  // phone leaves out the kind and the amount due.
  return (
    <>
      <EditableRows
        label={trStr('转下期明细', 'Terms')}
        columns={isPhone ? columns.filter(({ field }) => ON_PHONE.includes(field)) : columns}
        rows={rows}
        keyOf={(row) => rows.indexOf(row)}
        onChange={({ itemId }, _, amount) => setRows((before) => carryOver(before, itemId, amount))}
      />
      <Foot
        actions={[
          { text: trStr('关闭', 'Close'), onClick: balanceDisposalClose },
          ...(confirm ? [{ text: trStr('确认', 'Confirm'), kind: 'main' as const, onClick: () => confirm(rows) }] : []),
        ]}
      />
    </>
  );
}
