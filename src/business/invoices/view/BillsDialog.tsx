import { Dialog } from '@/components/Dialog';
import { openDialog } from '@/core/dialogs';
import { isUrl } from '@/core/routing/addresses';
import { trStr } from '@/core/utilsI18n';
import { linked } from '@/lists/columnHelpers';
import type { ListRow, QueryListProps, WrapColumns } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { downloadBill } from '../files';
import { BILL_KIND, BILLS, type Due } from '../records';

type Named = Pick<Due, 'debtId' | 'paymentType' | 'makeInvoiceType'>;

/** The bills of an amount due, for any list template of bills. */
export const billsOf = ({ debtId, paymentType }: Named): Partial<QueryListProps> => ({
  getDocumentsBySqlCodeParamObject: () => ({
    ...BILLS,
    configCode: 'InvoiceManage-receiptList-jinshui',
    bodyObject: { kvMap: { '$$:debtId': debtId, '$$:paymentType': paymentType } },
  }),
});

/** The numbers bring the files; electronic invoices also stand at the tax authority. */
const withFiles: WrapColumns = (columns, { component }) => [
  ...linked(columns, { column: 'ticketNum', opens: downloadBill }, component),
  {
    key: 'pdfurl',
    title: trStr('发票', 'Invoice'),
    width: 100,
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
    const isInvoice = due.makeInvoiceType === BILL_KIND.invoice;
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
          {...billsOf(due)}
        />
      </Dialog>
    );
  });
