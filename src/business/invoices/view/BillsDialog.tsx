/*
 * Reads the bills of one amount and shows them in a full-size dialog without a footer. The stored
 * query built by `billsOf` serves both ways in: `readBills` resolves with the rows for callers
 * that work on them, and `openBills` hands the query to a list that fetches for itself. The list's
 * columns pass through `withFiles`, which makes the numbers open the file and adds a link to the
 * invoice.
 */
import { Dialog } from '@/components/Dialog';
import { openDialog } from '@/core/dialogs';
import { strict } from '@/core/documents';
import { isUrl } from '@/core/routing/addresses';
import { trStr } from '@/core/utilsI18n';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { linked } from '@/lists/columnHelpers';
import type { ListRow, WrapColumns } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { downloadBill } from '../files';
import { BILL_KIND, BILLS, type Bill, type Due } from '../records';

type Named = Pick<Due, 'debtId' | 'paymentType' | 'makeInvoiceType' | 'activationNo'> & {
  /** The numbers of its bills, joined by ",". */
  ticketNumAll?: string;
};

/**
 * An amount is identified by its debt together with its kind of payment; the type of bill plays no
 * part in this query.
 */
const billsOf = ({ debtId, paymentType }: Named) =>
  storedQuery(BILLS, 'InvoiceManage-receiptList-jinshui', { debtId, paymentType });

export const readBills = (due: Named) => strict.getDocumentsBySqlCodeAndNotPage<ListRow & Bill>(billsOf(due));

/** The numbers bring the files; electronic invoices also stand at the tax authority. */
const withFiles: WrapColumns = (columns, { component }) => [
  ...linked(columns, { column: 'ticketNum', opens: downloadBill }, component),
  {
    key: 'pdfurl',
    title: trStr('发票', 'Invoice'),
    width: 100,
    // Without a proper address in `pdfurl` the cell stays empty. The link opens a new tab that
    // gets neither a handle on this window nor the referrer.
    render: (_, { pdfurl }: ListRow) =>
      isUrl(pdfurl) && (
        <a href={String(pdfurl)} target="_blank" rel="noopener noreferrer">
          {trStr('发票', 'Invoice')}
        </a>
      ),
  },
];

export const openBills = (due: Named): Promise<void> =>
  openDialog<void>((close) => {
    const { debtId, paymentType, makeInvoiceType, activationNo, ticketNumAll = '' } = due;
    // Whatever isn't an invoice is shown as a receipt.
    const isInvoice = makeInvoiceType === BILL_KIND.invoice;
    // Invoices are searched by their activation, receipts by their numbers: "A1,A2" becomes
    // `['A1', 'A2']`.
    const searched = isInvoice
      ? { debtId, paymentType, activationNo }
      : { debtId, receiptNo: ticketNumAll.split(','), makeInvoiceType };
    return (
      <Dialog
        size="full"
        open
        title={isInvoice ? trStr('发票附件', 'Invoices') : trStr('票据附件', 'Receipts')}
        footer={null}
        onCancel={() => close()}
      >
        <QueryList
          queryCode={isInvoice ? 'invoiceDetailAttachment' : 'billAttachment'}
          serviceName="contract"
          isQueryListPopup
          noAddButton
          noRemoveButton
          hideOperationColumn
          hideSelection
          wrapColumns={withFiles}
          getDocumentsBySqlCodeParamObject={() => billsOf(due)}
          queryFormData={searched}
        />
      </Dialog>
    );
  });
