/*
 * Lists amounts due and starts the billing of them: one row at a time through `run`, or the ticked
 * rows through `on`. What a row offers follows from its kind, from how much of it is covered and
 * from the role of the user. The state column leads to the page of a single amount, and the files
 * column opens its bills. The `list` ref links all work to the list that is queried again.
 */
import { useRef } from 'react';
import type { Action } from '@/components/Actions';
import { RowActions } from '@/components/table/RowActions';
import { roundTo } from '@/core/money';
import { withQuery } from '@/core/routing/addresses';
import { navigate } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import { actionsColumn } from '@/engine';
import { linked } from '@/lists/columnHelpers';
import type { ListRow, QueryListHandle, WrapColumns } from '@/lists/contract';
import { onList } from '@/lists/guardedActions';
import { QueryList } from '@/lists/QueryList';
import { applyForAll, applyForInvoice, applyForReceipt, type DueRow, importBills, issueByHand } from '../applications';
import { askForInvoices, handIn } from '../progress';
import { BILL_KIND, COVERED, INVOICE_FORM, NOT_DUE } from '../records';
import { isFinance } from '../roles';
import { takeBackBills } from '../takingBack';
import { openBills } from '../view/BillsDialog';

const HANDLING = '/InstrumentManage/InvoiceHandling';

/** What there is to bill, and how far that has come. */
export default function InvoiceManageScreen() {
  const list = useRef<QueryListHandle>(null);
  const mayTakeBack = isFinance();

  // Queries the list again only when `work` answers true, so a result of false leaves the list as
  // it is.
  const run = (work: (row: DueRow) => Promise<boolean>, row: DueRow) => async () => {
    if (await work(row)) await list.current?.onQuery({ pageFlag: true });
  };
  // An amount left that is undefined counts as open, so a row for which it was never worked out
  // can still be billed. With `billStatus` "2" and 66.7 left a row is offered for billing; with 0
  // left, or with "3", it isn't. The kind then picks between invoice and receipt, so there is
  // never more than one of the two.
  const actionsOf = (row: DueRow): Action[] => {
    const { billStatus, billStatusFix, makeInvoiceType, UnInvoiceMoneyBillApply } = row;
    const isInvoice = makeInvoiceType === BILL_KIND.invoice;
    const isOpen =
      billStatus !== COVERED.fully && (UnInvoiceMoneyBillApply === undefined || roundTo(UnInvoiceMoneyBillApply) !== 0);
    // Both "0" (not due yet) and "1" (nothing covered) mean that there is nothing to take back.
    // Any other value lets finance take bills back.
    const isUnbilled = billStatusFix === NOT_DUE || billStatusFix === COVERED.nothing;
    return [
      ...(isOpen && isInvoice ? [{ text: trStr('开发票', 'Issue'), onClick: run(applyForInvoice, row) }] : []),
      ...(isOpen && !isInvoice ? [{ text: trStr('开收据', 'Issue'), onClick: run(applyForReceipt, row) }] : []),
      ...(mayTakeBack && !isUnbilled
        ? [{ text: trStr('红冲/作废', 'Take back'), onClick: run(takeBackBills, row) }]
        : []),
    ];
  };
  // A receipt has files whatever its `vatType`, an invoice only in electronic form. Empty text
  // means that there is nothing to open.
  const filesOf = ({ makeInvoiceType, vatType }: DueRow): string => {
    if (makeInvoiceType === BILL_KIND.receipt) return trStr('收据', 'Receipt');
    return vatType === INVOICE_FORM.electronic ? trStr('发票', 'Invoice') : '';
  };
  const wrapColumns: WrapColumns = (columns, { component }) => [
    ...linked(columns, { column: 'invoiceState', opens: handle }, component),
    {
      key: 'accountingEntry',
      title: trStr('票据附件', 'Files'),
      width: 76,
      // The row of sums gives `false` and a row without files gives empty text; React draws
      // nothing for either.
      render(_, row) {
        const text = !row._sum && filesOf(row as DueRow);
        return text && <RowActions actions={[{ text, onClick: () => openBills(row as DueRow) }]} />;
      },
    },
    actionsColumn(96, actionsOf),
  ];
  // The ref is passed and not its content, because `list.current` is still null during the first
  // render.
  const on = onList(list);
  return (
    <QueryList
      ref={list}
      queryCode="invoiceManage"
      serviceName="contract"
      noAddButton
      noRemoveButton
      hideOperationColumn
      hideIndexColumn
      wrapColumns={wrapColumns}
      doImportExcel={(_, rows) => list.current && importBills(list.current, rows)}
      offered={{
        isAtWork: true,
        mayIssue: mayTakeBack,
        onApplyInvoice: on(askForInvoices),
        onSubmitInvoice: on(handIn),
        applyInvoices: on(applyForAll(BILL_KIND.invoice)),
        applyReceipts: on(applyForAll(BILL_KIND.receipt)),
        issueByHand: on(issueByHand),
      }}
    />
  );
}

/**
 * Stands below the component but is read only when the columns are built, after the module has
 * loaded. `invoiceId` and `invoiceState` come after the spread, so the row's values win over
 * fields of the same name in `result`.
 */
const handle = ({ result, invoiceId, invoiceState }: ListRow) =>
  navigate(withQuery(HANDLING, { ...(result as object), invoiceId, invoiceState }));
