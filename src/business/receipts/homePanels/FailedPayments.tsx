/*
 * Shows refused payments as a home panel: `RowsPanel` gets the `failedPayments` answer and draws
 * payee, number, day and amount from each row. The link to more and a click on a row lead to the
 * same register, without telling it which payment was clicked.
 */
import { Late } from '@/components/StateMark';
import { formatAmount } from '@/core/money';
import { navigate } from '@/core/routing/navigation';
import { englishNameIn } from '@/core/utilsI18n';
import { customerOf, type FailedPayment, type Few, homeAnswer, RowsPanel } from '@/home/panels';

const PAGE = '/receiptAndPaymentManage/paymentRegister';

/** Payments that the bank has refused. */
export default function FailedPayments() {
  return (
    <RowsPanel
      title={['付款失败', 'Payments that failed']}
      more={PAGE}
      nothing={['没有失败的付款', 'No payment has failed']}
      ask={() => homeAnswer<Few<FailedPayment>>('failedPayments')}
      columns={[
        {
          title: ['收款人', 'Payee'],
          // The first name that isn't empty wins: the English one, then the payee's own, then the
          // customer's.
          draw: (row) => englishNameIn(row, 'payeeName') || row.payeeName || customerOf(row),
        },
        { title: ['付款编号', 'Payment no.'], width: 160, draw: ({ workFlowNO }) => workFlowNO },
        { title: ['付款日期', 'Paid on'], width: 136, draw: ({ paymentDate }) => paymentDate },
        {
          title: ['付款金额', 'Amount'],
          width: 256,
          isNumber: true,
          draw: ({ payeeAmount }) => <Late>{formatAmount(payeeAmount)}</Late>,
        },
      ]}
      line={[1, 3]}
      open={() => navigate(PAGE)}
    />
  );
}
