import { strict } from '@/core/documents';
import { formatAmount } from '@/core/money';
import { tellFailure } from '@/core/request';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { firstOf, RowsPanel } from '@/home/panels';
import { downloadBill } from '../files';

const BILLS = { collectionName: 'bill_info', serviceName: 'contract' } as const;

interface Bill {
  id: string;
  ticketNum?: string;
  billDate?: string;
  contractCode?: string;
  billAmount?: number;
}

/** What a business partner was billed for last. */
export default function Bills() {
  return (
    <RowsPanel
      title={['我的票据', 'My bills']}
      more="/Collection/invoiceDetailManageDebtor"
      nothing={['暂无票据', 'There are no bills yet']}
      ask={async () => {
        const question = storedQuery(BILLS, 'invoiceDetailManage');
        return firstOf(await strict.getDocumentsBySqlCodeAndNotPage<Bill>(question));
      }}
      columns={[
        { title: ['票据号码', 'Bill no.'], draw: ({ ticketNum }) => ticketNum || '–' },
        { title: ['合同编号', 'Contract no.'], width: 160, draw: ({ contractCode }) => contractCode },
        { title: ['开票日期', 'Billed on'], width: 136, draw: ({ billDate }) => billDate },
        { title: ['金额', 'Amount'], width: 160, isNumber: true, draw: ({ billAmount }) => formatAmount(billAmount) },
      ]}
      line={[2, 3]}
      open={(bill) => void downloadBill({ ...bill }).catch(tellFailure)}
    />
  );
}
