/*
 * Lists shipments whether printed or not, and is where they are made, edited, ordered and printed.
 * The customer's name opens the form read-only, while an edit action appears just on rows that
 * isOwn accepts. Work on several rows is done by the handlers from shipments, tied to this list
 * through its ref. The links pass isRes 0, so the form's back button returns here.
 */
import { useRef } from 'react';
import { navigate } from '@/core/routing/navigation';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { actionsColumn } from '@/engine';
import { linked } from '@/lists/columnHelpers';
import type { ListRow, QueryListHandle, WrapColumns } from '@/lists/contract';
import { onList } from '@/lists/guardedActions';
import { QueryList } from '@/lists/QueryList';
import type { Shipment } from '../records';
import { orderCourier, print, sendChosen } from '../shipments';

const SHIPMENT = '/sendManage/shippingInformation';

/** Shipments are changed by the organisation that owns them, and by those below it. */
function isOwn({ content }: ListRow): boolean {
  // The first organisation alone is looked at. With own organisation b below a, shipments of a and
  // b can be edited and those of c cannot.
  const [own] = (signedInUser().currentUser?.organizations ?? []) as readonly { id?: string; parentId?: string }[];
  const owner = (content?.formData as Shipment | undefined)?.createdUserId;
  // The test for an owner has to come first: a user without an organisation gives two undefined
  // values here, and a shipment without an owner would match them.
  return Boolean(owner) && [own?.id, own?.parentId].includes(owner);
}

/** All that is sent by courier. */
export default function ShippingManagementScreen() {
  const list = useRef<QueryListHandle>(null);
  const on = onList(list);
  // The columns are spread so that the actions come last. Rows of other organisations get an empty
  // list of actions, but their names still open the read-only form.
  const wrapColumns: WrapColumns = (columns, { component }) => [
    ...linked(
      columns,
      { column: 'custName', opens: ({ id }) => navigate(SHIPMENT, { id, readonlyPage: true, isRes: 0 }) },
      component,
    ),
    actionsColumn(80, (row) =>
      isOwn(row) ? [{ text: trStr('编辑', 'Edit'), onClick: () => navigate(SHIPMENT, { id: row.id, isRes: 0 }) }] : [],
    ),
  ];
  return (
    <QueryList
      ref={list}
      queryCode="shippingManagement"
      serviceName="customer"
      onAdd={() => navigate(SHIPMENT)}
      noRemoveButton
      hideOperationColumn
      wrapColumns={wrapColumns}
      offered={{
        doImportTicket: on(sendChosen('ticketInfomation')),
        doImprotPN: on(sendChosen('PN')),
        orderCourier: on(orderCourier),
        print: on(print),
      }}
    />
  );
}
