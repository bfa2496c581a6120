/*
 * Lists the shipments marked as printed and lets the user open them, ask where they are, print
 * them again or take them off. Ticked rows reach print and takeOff through onList, which ties
 * those actions to the list's ref. Asking for the whereabouts and importing the courier's workbook
 * both leave the writing to the server and then query the list again to show the outcome.
 */
import { useRef } from 'react';
import { tellFailure } from '@/core/request';
import { linked } from '@/lists/columnHelpers';
import type { ListRow, QueryListHandle, WrapColumns } from '@/lists/contract';
import { onList } from '@/lists/guardedActions';
import { QueryList } from '@/lists/QueryList';
import { PRINTED } from '../records';
import { importStates, print, takeOff } from '../shipments';
import { getTheTrajectory } from '../shippingService';

/** Shipments whose labels are printed, and where they are. */
export default function ShippingManagementResScreen() {
  const list = useRef<QueryListHandle>(null);
  const on = onList(list);
  // A failure goes to tellFailure instead of ending the function, so the list is queried again
  // after it too.
  const findSenderState = async ({ id }: ListRow) => {
    await getTheTrajectory({ uniqueId: String(id) }).catch(tellFailure);
    await list.current?.onQuery({ pageFlag: true });
  };
  // The inner call's columns are the input of the outer one, so both links end up in the same
  // list. The isRes=1 in the address makes the form's back button return here.
  const wrapColumns: WrapColumns = (columns, { component }) =>
    linked(
      linked(
        columns,
        { column: 'custName', opens: '/sendManage/shippingInformation?id={id}&readonlyPage=true&isRes=1' },
        component,
      ),
      { column: 'sendState', opens: findSenderState },
      component,
    );
  // An export takes the ticked rows if there are any, otherwise the rows it is handed.
  return (
    <QueryList
      ref={list}
      queryCode="shippingManagementRes"
      serviceName="customer"
      condition={{ isPrint: PRINTED.yes }}
      noAddButton
      noRemoveButton
      hideOperationColumn
      wrapColumns={wrapColumns}
      wrapExportDataSource={(rows, _, selected) => (selected.length ? selected : rows)}
      // Stored templates call it by the name of the list's own removal. The shipments stay.
      onRemove={on(takeOff)}
      hasOwnRemoval
      doImportExcel={(_, rows) => list.current && importStates(list.current, rows)}
      offered={{ takeOff: on(takeOff), print: on(print) }}
    />
  );
}
