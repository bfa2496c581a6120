/*
 * Draws the home panel of a partner's bills. RowsPanel gets its rows through ask, which builds a
 * question from a stored query, fetches the bills and passes them through firstOf; the columns
 * draw from those rows. Opening a row downloads its file, and a failure there goes to tellFailure,
 * since nothing awaits that promise.
 */
import { strict } from '@/core/documents';
import { formatAmount } from '@/core/money';
import { tellFailure } from '@/core/request';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { firstOf, RowsPanel } from '@/home/panels';
import { downloadBill } from '../files';
import type { Bill } from '../records';

const BILLS = { collectionName: 'bill_info', serviceName: 'contract' } as const;

/** What a business partner was billed for last. */
export default function Bills() {
  return (
    <RowsPanel
      title={['我的票据', 'My bills']}
      more="/Collection/invoiceDetailManageDebtor"
      nothing={['暂无票据', 'There are no bills yet']}
      ask={async () => {
        // The full list behind the more link goes by the same name, invoiceDetailManage, so a new
        // name has to be given in both places.
        const question = storedQuery(BILLS, 'invoiceDetailManage');
        return firstOf(await strict.getDocumentsBySqlCodeAndNotPage<Bill & { id: string }>(question));
      }}
      columns={[
        { title: ['票据号码', 'Bill no.'], draw: ({ ticketNum }) => ticketNum || '–' },
        {
          title: ['合同编号', 'Contract no.'],
          width: 160,
          draw: ({ singleFactorProtocolCode }) => singleFactorProtocolCode,
        },
        { title: ['开票日期', 'Billed on'], width: 136, draw: ({ billDate }) => billDate },
        {
          title: ['金额', 'Amount'],
          width: 160,
          isNumber: true,
          draw: ({ applyInvoiceMoney }) => formatAmount(applyInvoiceMoney),
        },
      ]}
      line={[2, 3]}
      open={(bill) => void downloadBill({ ...bill }).catch(tellFailure)}
    />
  );
}
