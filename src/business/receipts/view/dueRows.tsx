/** How amounts due look on the home page: to the staff behind the customer's name, to business partners alone. */
import { Late, StateMark } from '@/components/StateMark';
import { formatAmount } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import type { DueRow, Rows } from '@/home/panels';

/**
 * One test on overdueDays drives both the last column and the state mark, so a row can't show days
 * late beside a mark that calls it running.
 */
export const DUE: Pick<Rows<DueRow>, 'columns' | 'state'> = {
  columns: [
    { title: ['合同编号', 'Contract no.'], width: 160, draw: ({ contractCode }) => contractCode },
    { title: ['到期日期', 'Due on'], width: 136, draw: ({ date }) => date },
    { title: ['应收金额', 'Amount due'], width: 136, isNumber: true, draw: ({ amount }) => formatAmount(amount) },
    {
      title: ['逾期天数', 'Days late'],
      width: 120,
      isNumber: true,
      // Zero and a missing count are both falsy and give the dash.
      draw: ({ overdueDays }) => (overdueDays ? <Late>{overdueDays}</Late> : '–'),
    },
  ],
  // With overdueDays 3 the mark is bad and reads "3 days late"; with 0 it shows the due date
  // instead.
  state: ({ overdueDays, date }) =>
    overdueDays ? (
      <StateMark kind="bad">{trStr(`逾期 ${overdueDays} 天`, `${overdueDays} days late`)}</StateMark>
    ) : (
      <StateMark kind="running">{date}</StateMark>
    ),
};
