import { Late, StateMark } from '@/components/StateMark';
import { formatAmount } from '@/core/money';
import { navigate } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import { customerOf, type DueRow, type Few, homeAnswer, RowsPanel } from '@/home/panels';

/** Late loans, and what falls due in the next days. */
export default function Due() {
  return (
    <RowsPanel
      title={['到期款项', 'Dues']}
      more="/Receipts/loanBalances"
      nothing={['没有逾期或 30 天内到期的款项', 'Nothing is late or falls due within 30 days']}
      ask={() => homeAnswer<Few<DueRow>>('dues')}
      columns={[
        { title: ['客户名称', 'Customer'], draw: customerOf },
        { title: ['合同编号', 'Contract no.'], width: 160, draw: ({ contractCode }) => contractCode },
        { title: ['到期日期', 'Due on'], width: 136, draw: ({ date }) => date },
        { title: ['应收金额', 'Amount due'], width: 136, isNumber: true, draw: ({ amount }) => formatAmount(amount) },
        {
          title: ['逾期天数', 'Days late'],
          width: 120,
          isNumber: true,
          draw: ({ overdueDays }) => (overdueDays ? <Late>{overdueDays}</Late> : '–'),
        },
      ]}
      line={[1, 3]}
      state={({ overdueDays, date }) =>
        overdueDays ? (
          <StateMark kind="bad">{trStr(`逾期 ${overdueDays} 天`, `${overdueDays} days late`)}</StateMark>
        ) : (
          <StateMark kind="running">{date}</StateMark>
        )
      }
      open={({ contractId }) => navigate('/Receipts/loanDetail', { id: contractId })}
    />
  );
}
