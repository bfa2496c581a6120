/** Charts of what is lent and paid back. */
import { chart } from '@backend/exampleData/templates';

/**
 * An expression kept as text and evaluated by the chart, with the raw kind as arg0. 'collected'
 * and 'late' get their own labels; whatever else comes, here 'open', is labelled as not due yet.
 */
const KIND = `$func:arg0 == 'collected' ? trStr('已收', 'Collected')
  : arg0 == 'late' ? trStr('逾期', 'Late') : trStr('未到期', 'Not due yet')`;

/**
 * The inner radius of 0.7 turns the first chart into a ring, with the total as text; a totalNum of
 * 12.5 is multiplied to 125000 before it is formatted. In the second, fold splits a month's row
 * into three, one each for collected, late and open, with the figure in amount, so they can be
 * stacked. The three colours are listed in that same order.
 */
export const loanCharts = [
  chart(
    'custIndustryLoanChart',
    ['行业放款分布', 'Loans by industry'],
    { serviceName: 'contract', collectionName: 'contract_loan_info_res' },
    {
      type: 'Chart',
      totalValues: 'value',
      showTop: true,
      changeShowLegend: true,
      children: [
        { type: 'Coord', props: { type: 'theta', innerRadius: 0.7 } },
        {
          type: 'Geom',
          props: { type: 'intervalStack', position: 'value', color: ['paramItemCode', '$:context.colors'] },
        },
        {
          type: 'Guide',
          children: [
            { type: 'Guide.Text', props: { content: "$:trStr('合计', 'Total')" } },
            { type: 'Guide.Text', props: { content: '$:numFormat(context.totalNum * 10000, 2)' } },
          ],
        },
      ],
    },
  ),
  chart(
    'repaymentChart',
    ['各月回款', 'Repayments of each month'],
    { collectionName: 'account_receivable', command: { where: '$$:whereCondition' } },
    {
      type: 'Chart',
      transform: { type: 'fold', fields: ['collected', 'late', 'open'], key: 'kind', value: 'amount' },
      props: { scale: { kind: { formatter: KIND } } },
      children: [
        {
          type: 'Geom',
          props: {
            type: 'intervalStack',
            position: 'month*amount',
            color: ['kind', ['#009999', '#EE6666', '#C2CBD0']],
          },
        },
      ],
    },
  ),
];
