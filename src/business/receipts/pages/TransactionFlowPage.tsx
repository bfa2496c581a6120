/*
 * Lists all receipts and offers work on single rows and on a selection. Two rights, to claim and
 * to confirm, are read first and decide which buttons a row gets; the second also governs whether
 * rows can be selected. Row actions open a dialog and reload the list afterwards, while the bulk
 * actions and the import receive the list through its ref.
 */
import { useRef } from 'react';
import { handleShow } from '@/admin/access/checks';
import type { Action } from '@/components/Actions';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { actionsColumn } from '@/engine';
import type { ListRow, QueryListHandle, WrapColumns } from '@/lists/contract';
import { onList } from '@/lists/guardedActions';
import { QueryList } from '@/lists/QueryList';
import { carryUnclaimed, importFlows, relieveFlows, removeFlows, verifyFlows } from '../flowActions';
import { FLOW_STATE, type Flow } from '../records';
import { MODE } from '../verifying';
import { openItems } from '../view/ItemsDialog';
import { openVerification } from '../view/VerificationDialog';

/** All receipts, with what is done to many of them at once. */
export default function TransactionFlowPage() {
  const list = useRef<QueryListHandle>(null);
  const mayClaim = handleShow('verification:manualVerification');
  const mayConfirm = handleShow('verification:verifConfirm');
  // Passed on to the detail dialog. A user without roles counts as no operator.
  const isOperator = signedInUser().userRole?.some(({ code }) => code === 'OP') ?? false;

  // Builds the click handler of a row. The reload waits until begin has resolved, so the list
  // shows what the dialog has changed; if begin rejects, there is no reload.
  const open = (begin: (flow: Flow) => Promise<unknown>, row: ListRow) => async () => {
    await begin(row as unknown as Flow);
    await list.current?.onQuery({ pageFlag: true });
  };
  const actionsOf = (row: ListRow): Action[] => {
    const state = row.verificationStatus;
    // Defined by exclusion: any state other than unclaimed and verified counts as claimed, a new
    // or missing one too.
    const isClaimed = state !== FLOW_STATE.unclaimed && state !== FLOW_STATE.verified;
    // Claiming and verifying exclude each other by state. With both rights, an unclaimed receipt
    // offers Claim and the detail, a verified one just the detail, and one in between Verify and
    // the detail.
    return [
      ...(mayClaim && state === FLOW_STATE.unclaimed
        ? [
            {
              text: trStr('认款', 'Claim'),
              onClick: open((flow) => openVerification({ flow, type: MODE.user, hasOthers: true }), row),
            },
          ]
        : []),
      ...(mayConfirm && isClaimed
        ? [
            {
              text: trStr('核销确认', 'Verify'),
              onClick: open((flow) => openVerification({ flow, type: MODE.all }), row),
            },
          ]
        : []),
      { text: trStr('查看核销明细', 'Check detail'), onClick: open((flow) => openItems(flow, isOperator), row) },
    ];
  };
  const wrapColumns: WrapColumns = (columns) => [...columns, actionsColumn(190, actionsOf)];
  // Ties the bulk actions below to the ref of this list.
  const on = onList(list);
  return (
    <QueryList
      ref={list}
      queryCode="transflowQuery"
      serviceName="rent"
      noAddButton
      noRemoveButton
      hideOperationColumn
      hideSelection={!mayConfirm}
      wrapColumns={wrapColumns}
      doImportExcel={(_, rows) => list.current && importFlows(list.current, rows)}
      offered={{
        mayConfirm,
        removeFlows: on(removeFlows),
        relieveFlows: on(relieveFlows),
        verifyFlows: on(verifyFlows),
        carryUnclaimed: on(carryUnclaimed),
      }}
    />
  );
}
