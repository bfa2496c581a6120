/*
 * Fills a home panel with the `dues` answer, drawn by the shared `DUE` settings with a customer
 * column put before the others. A click on a row opens the statements of its contract.
 */
import { navigate } from '@/core/routing/navigation';
import { customerOf, type DueRow, type Few, homeAnswer, RowsPanel } from '@/home/panels';
import { DUE } from '../view/dueRows';

/** Late loans, and what falls due in the next days. */
export default function Due() {
  return (
    <RowsPanel
      title={['到期款项', 'Dues']}
      more="/Receipts/loanBalances"
      nothing={['没有逾期或 30 天内到期的款项', 'Nothing is late or falls due within 30 days']}
      ask={() => homeAnswer<Few<DueRow>>('dues')}
      {...DUE}
      columns={[{ title: ['客户名称', 'Customer'], draw: customerOf }, ...DUE.columns]}
      line={[1, 3]}
      open={({ contractCode }) => navigate('/Collection/statements', { contractCode })}
    />
  );
}
