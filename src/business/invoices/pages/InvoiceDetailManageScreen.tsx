/*
 * Lists bills and gives each row the actions that its stage allows. The `taxInterface` switch has
 * to be answered first, because it picks the query that the list runs. Work on one row goes
 * through `then`, which queries the list again afterwards, while work on ticked rows goes through
 * `on`; both are bound to the same `list` ref.
 */
import { useRef } from 'react';
import type { Action } from '@/components/Actions';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { RowActions } from '@/components/table/RowActions';
import { trStr } from '@/core/utilsI18n';
import { actionsColumn } from '@/engine';
import { changeColumn, linked } from '@/lists/columnHelpers';
import type { QueryListHandle, WrapColumns } from '@/lists/contract';
import { onList } from '@/lists/guardedActions';
import { QueryList } from '@/lists/QueryList';
import { getInterfaceSwitchS } from '../billService';
import { openDetails } from '../details';
import { downloadBill } from '../files';
import {
  type BillRow,
  downloadBills,
  dropOrder,
  dropOrders,
  fetchInvoices,
  mailBills,
  mendBill,
  placeOrder,
  placeOrders,
} from '../orders';
import { canBe } from '../records';
import { isToRelate, relate } from '../relating';
import { isFinance } from '../roles';

/** All bills with their orders at the tax authority's system. */
export default function InvoiceDetailManageScreen() {
  const list = useRef<QueryListHandle>(null);
  const mayRelate = isFinance();
  const state = useLookUp('taxInterface', getInterfaceSwitchS);
  // Only undefined counts as unanswered. The hooks stand above this return, so they run in the
  // same order on each render.
  if (state.value === undefined) return <Unanswered {...state} />;

  // The result of `work` is ignored: `relate` gives false when nothing was picked, and the list is
  // queried again all the same. If `work` rejects, the query is skipped.
  const then = (work: (row: BillRow) => Promise<unknown>, row: BillRow) => async () => {
    await work(row);
    await list.current?.onQuery({ pageFlag: true });
  };
  // The stage of the bill decides, through `canBe`. An "unordered" bill gets all four actions, an
  // "ordered" one can have its order deleted or its details shown, and an "issued" one has only
  // its details.
  const actionsOf = (row: BillRow): Action[] => [
    ...(canBe(row, 'order')
      ? [
          { text: trStr('修改', 'Mend'), onClick: then(mendBill, row) },
          { text: trStr('订单提交', 'Order'), onClick: then(placeOrder, row) },
        ]
      : []),
    ...(canBe(row, 'dropOrder')
      ? [{ text: trStr('订单删除', 'Delete the order'), onClick: then(dropOrder, row) }]
      : []),
    { text: trStr('明细', 'Details'), onClick: () => openDetails(row) },
  ];
  // `linked` runs first and `changeColumn` works on the columns it returns, so the ticket link and
  // the added button both end up in the list.
  const wrapColumns: WrapColumns = (columns, { component }) => [
    ...changeColumn(
      linked(columns, { column: 'ticketNum', opens: downloadBill }, component),
      'activationNoToInt',
      (column) => ({
        ...column,
        // What the column showed before is kept and the button is put after it. Without a renderer
        // of its own, null and undefined become empty text, while 0 still shows as "0".
        render: (value, row, index) => (
          <>
            {column.render ? column.render(value, row, index) : String(value ?? '')}
            {mayRelate && !row._sum && isToRelate(row as BillRow) && (
              <RowActions actions={[{ text: trStr('关联', 'Relate'), onClick: then(relate, row as BillRow) }]} />
            )}
          </>
        ),
      }),
    ),
    actionsColumn(180, actionsOf),
  ];
  const on = onList(list);
  // The switch is compared as the text "false"; every other answer picks `invoiceDetailManageOn`.
  // An export takes the ticked rows if there are any, otherwise all rows it was given.
  return (
    <QueryList
      ref={list}
      queryCode={state.value === 'false' ? 'invoiceDetailManage' : 'invoiceDetailManageOn'}
      serviceName="contract"
      noAddButton
      noRemoveButton
      hideOperationColumn
      hideIndexColumn
      wrapColumns={wrapColumns}
      wrapExportDataSource={(rows, _, selected) => (selected.length ? selected : rows)}
      offered={{
        isAtWork: true,
        batchDownload: on(downloadBills),
        downloadOrder: on(fetchInvoices),
        batchDelete: on(dropOrders),
        batchSubmit: on(placeOrders),
        batchSendMail: on(mailBills),
      }}
    />
  );
}
