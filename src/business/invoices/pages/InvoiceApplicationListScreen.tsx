/*
 * Shows a query list in which a row's button opens the bill kept for it, and in which ticked rows
 * can be marked as invoiced together. The button settles whether the row is for viewing or editing
 * and passes that to `open`, which shows the form and, once an edit was kept, queries the list
 * again. Marking takes another path: the list calls `onSelectFinish`, which hands its handle to
 * `finish`, and that sends the ids of the bills. Both paths reach the list through the `list` ref.
 */
import { EditOutlined, EyeOutlined } from '@ant-design/icons';
import { Button, Tooltip } from 'antd';
import { pick } from 'lodash-es';
import { useRef } from 'react';
import { handleShow } from '@/admin/access/checks';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { carryOut } from '@/forms/carryOut';
import { openForm } from '@/forms/openForm';
import type { ListRow, QueryListHandle, WrapColumns } from '@/lists/contract';
import { guarded } from '@/lists/guardedActions';
import { QueryList } from '@/lists/QueryList';
import { keepBill, markInvoiced } from '../billService';
import { MARKED } from '../records';
import { isManager } from '../roles';

const service = 'contract';
const SHOWN = [
  ...['contractId', 'paymentType', 'planCollectDate', 'custName', 'planCollectAmount'],
  ...['principal', 'interest', 'VAT', 'debtId', 'billNo'],
];

const finish = guarded<ListRow>({
  none: ['请先选择开票的数据！', 'Please tick what is invoiced first!'],
  refuses: [
    [
      ({ billState }) => billState === MARKED.invoiced,
      ['请选择未开票的数据进行开票', 'Some of these are invoiced already'],
    ],
  ],
  call: (rows) => markInvoiced(rows.map(({ invoiceId }) => String(invoiceId))),
  done: ['开票成功', 'Marked as invoiced'],
});

/** The plain way to bill: each amount due has a bill that is kept here, and is marked once it is invoiced. */
export default function InvoiceApplicationListScreen() {
  const list = useRef<QueryListHandle>(null);
  // When this is true, each row opens read-only, whatever its state.
  const onlyLooks = handleShow('bill:query');
  const mayMark = !isManager();

  // A row without `invoiceId` leaves `id` undefined, and the form gets the `SHOWN` fields of the
  // row as its values. Viewing returns early, so it neither saves nor queries the list again.
  const open = async (row: ListRow, readonly: boolean) => {
    const id = row.invoiceId ? String(row.invoiceId) : undefined;
    const wanted = { code: 'invoiceApp', service, title: ['票据', 'Bill'] as const, id, values: pick(row, SHOWN) };
    if (readonly) return void (await openForm({ ...wanted, readonly }));
    const { debtId, paymentType } = row;
    // `debtId` and `paymentType` are spread last, so the bill stays tied to its row whatever the
    // form returns: a typed "02" on a row of "01" is kept as "01".
    const isKept = await carryOut(wanted, (typed) => keepBill({ ...typed, debtId, paymentType }));
    if (!isKept) return;
    message.success(trStr('保存成功！', 'Saved!'));
    await list.current?.onQuery({ pageFlag: true });
  };
  const wrapColumns: WrapColumns = (columns) => [
    ...columns,
    {
      key: 'operate',
      title: trStr('操作', 'Actions'),
      width: 80,
      fixed: 'right',
      render(_, row) {
        // The row of sums stands for no single bill, so it gets no button.
        if (row._sum) return null;
        // What is billed elsewhere needs no bill here.
        const isBilled = !row.invoiceId && !row.UnInvoiceMoneyBillApply;
        // A row with neither an `invoiceId` nor an amount left is read-only, and an amount left of
        // 0 or undefined counts the same. With 500 left and no bill yet it can be edited, until
        // its `billState` is "1".
        const readonly = onlyLooks || isBilled || row.billState === MARKED.invoiced;
        const title = readonly ? trStr('查看', 'View') : trStr('编辑', 'Edit');
        return (
          <Tooltip title={title}>
            <Button
              type="link"
              size="small"
              aria-label={title}
              icon={readonly ? <EyeOutlined /> : <EditOutlined />}
              onClick={() => void open(row, readonly)}
            />
          </Tooltip>
        );
      },
    },
  ];
  // A row can be ticked only if it has a `billNo` and its `billState` is "0". A row without a
  // `billState` can't be ticked either.
  return (
    <QueryList
      ref={list}
      queryCode="invoiceQuery"
      serviceName={service}
      noAddButton
      noRemoveButton
      hideOperationColumn
      hideSelection={!mayMark}
      getCheckboxProps={({ billNo, billState }) => ({ disabled: !billNo || billState !== MARKED.open })}
      wrapColumns={wrapColumns}
      offered={{ mayMark, onSelectFinish: () => list.current && finish(list.current) }}
    />
  );
}
