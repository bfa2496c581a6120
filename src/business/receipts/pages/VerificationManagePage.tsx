/*
 * Takes in bank statements and works through their receipts one at a time. The role is looked up
 * first and decides the mode of the verification dialog, the row actions and whether statements
 * can be uploaded. The list doesn't query by itself: onQuery turns the search form into the
 * server's condition and sends it through the store. Each row action ends in a reload. A
 * transaction code in the address narrows only the first search.
 */
import { useRef } from 'react';
import type { Action } from '@/components/Actions';
import { askToDelete } from '@/components/askToDelete';
import { Unanswered, useLookUp } from '@/components/lookUp';
import type { FormValues } from '@/core/documents';
import type { ScreenProps } from '@/core/routing/routes';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { actionsColumn } from '@/engine';
import type { ListRow, QueryListHandle, WrapColumns } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import '../models/verificationManage';
import { FLOW_STATE, type Flow } from '../records';
import { MODE } from '../verifying';
import { openItems } from '../view/ItemsDialog';
import { StatementUpload } from '../view/StatementUpload';
import { openVerification } from '../view/VerificationDialog';

/** A period of the search form, as the server asks for it. */
function conditionOf({ transDate, ...values }: FormValues): FormValues {
  // The two dates of ['2024-01-01', '2024-01-31'] become startTransDate and endTransDate, and
  // transDate itself is left out. Without an array both are undefined.
  const [startTransDate, endTransDate] = Array.isArray(transDate) ? transDate : [];
  return { ...values, startTransDate, endTransDate };
}

/** Bank statements come in here, and their receipts are gone through one by one. Who comes for one of them finds it alone. */
export default function VerificationManagePage({ location: { params } }: ScreenProps) {
  const { transCode } = params as { transCode?: string };
  // Kept by the page and not by the list, since the list is mounted anew whenever its key, the
  // transaction code, changes.
  const found = useRef<string>(undefined);
  // Once: a reset shows them all.
  const wanted = () => {
    // With "T1" in the address the first call returns it and remembers it, and the second returns
    // no condition. A new code differs from the remembered one and is used once again. Without a
    // code both sides are undefined, so nothing is narrowed.
    if (found.current === transCode) return {};
    found.current = transCode;
    return { transCode };
  };
  const list = useRef<QueryListHandle>(null);
  const role = useLookUp('role', () => dispatch({ type: 'verificationManage/queryRoleType' }));
  if (!role.value) return <Unanswered {...role} />;
  // True when the role answered equals MODE.user; any other role works in MODE.all.
  const isManager = role.value === MODE.user;
  const refresh = () => list.current?.onQuery({ pageFlag: true });
  // Deleting sends its condition through the same conversion as the query, so the server meets the
  // same field names in both.
  const conditionNow = () => conditionOf(list.current?.searched ?? {});

  const open = (begin: (flow: Flow) => Promise<unknown>, row: ListRow) => async () => {
    await begin(row as unknown as Flow);
    await refresh();
  };
  // Wrapped in open below, which does the reload; that is why there is none here.
  const remove = async ({ flowid, transCode, custAccountName }: Flow) => {
    await askToDelete([{ name: custAccountName ?? '', number: transCode }], undefined, () =>
      dispatch({ type: 'verificationManage/deleteVerification', payload: { flowid, condition: conditionNow() } }),
    );
  };
  const actionsOf = (row: ListRow): Action[] => {
    const { verificationStatus: state, verifiedAmount } = row as unknown as Flow;
    const type = isManager ? MODE.user : MODE.all;
    const canClaim = state === FLOW_STATE.unclaimed || state === FLOW_STATE.claimed;
    // Managers may open just unclaimed and claimed receipts. The others may open whatever isn't
    // verified, so a state besides these three is open to them alone.
    const isOpen = isManager ? canClaim : state !== FLOW_STATE.verified;
    // Deleting asks for three things at once: no manager, an unclaimed receipt and no verified
    // amount. An amount of 0 or none allows it, one of 100 doesn't.
    return [
      ...(isOpen
        ? [
            {
              text: isManager ? trStr('金额确认', 'Confirm') : trStr('核销确认', 'Verify'),
              onClick: open((flow) => openVerification({ flow, type }), row),
            },
          ]
        : []),
      { text: trStr('核销明细', 'Details'), onClick: open((flow) => openItems(flow, true), row) },
      ...(!isManager && state === FLOW_STATE.unclaimed && !verifiedAmount
        ? [{ text: trStr('删除', 'Delete'), onClick: open(remove, row) }]
        : []),
    ];
  };
  const wrapColumns: WrapColumns = (columns) => [...columns, actionsColumn(190, actionsOf)];
  return (
    <QueryList
      key={transCode}
      ref={list}
      initFormData={wanted}
      queryCode="verificationManage"
      serviceName="rent"
      noAddButton
      noRemoveButton
      hideOperationColumn
      hideSelection
      wrapColumns={wrapColumns}
      wrapButtons={(buttons) => [...buttons, !isManager && <StatementUpload key="import" onImported={refresh} />]}
      onQuery={async () => {
        // Read at the time of the query through the ref, so that the current form counts and not
        // the one of the last render.
        const condition = conditionOf(list.current?.queryFormData ?? {});
        const flows = await dispatch({ type: 'verificationManage/queryVerification', condition });
        // The list gets its row ids from flowid. They are set after the spread and so replace any
        // id or uniqueId that the server sent.
        return flows.map((flow) => ({ ...flow, id: flow.flowid, uniqueId: flow.flowid }));
      }}
    />
  );
}
