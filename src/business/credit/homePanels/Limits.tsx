/*
 * Asks for the rows and the totals of the limits in one answer and draws them as a table in a home
 * panel. Each row leads to the page of approved limits. That page gets the row's applyId as its
 * id, and the row's own id travels beside it as the limit.
 */
import { formatAmount } from '@/core/money';
import { navigate } from '@/core/routing/navigation';
import { customerOf, type Few, homeAnswer, type LimitRow, type LimitTotals, RowsPanel } from '@/home/panels';

/** What the user's customers can still draw. */
export default function Limits() {
  return (
    <RowsPanel
      title={['额度', 'Limits']}
      more="/business/credit/FlowCreate"
      nothing={['名下客户没有有效额度', 'No customer of yours has a limit in force']}
      ask={() => homeAnswer<Few<LimitRow> & { totals: LimitTotals }>('limits')}
      columns={[
        { title: ['客户名称', 'Customer'], draw: customerOf },
        { title: ['额度编号', 'Limit no.'], width: 112, draw: ({ limitCode }) => limitCode },
        {
          title: ['额度总额', 'Total'],
          width: 152,
          isNumber: true,
          draw: ({ totalLimitAmount }) => formatAmount(totalLimitAmount),
        },
        { title: ['已用额度', 'Used'], width: 152, isNumber: true, draw: ({ usedAmount }) => formatAmount(usedAmount) },
        {
          title: ['可用额度', 'Available'],
          width: 152,
          isNumber: true,
          // Taken from the row as the server answers it; nothing here works it out from total and
          // used.
          draw: ({ availableAmount }) => formatAmount(availableAmount),
        },
      ]}
      totals={({ totals }) => [undefined, totals.totalLimitAmount, totals.usedAmount, totals.availableAmount]}
      line={[1, 4]}
      open={({ id, applyId }) => navigate('/business/credit/ApprovedLimits', { id: applyId, limit: id })}
    />
  );
}
