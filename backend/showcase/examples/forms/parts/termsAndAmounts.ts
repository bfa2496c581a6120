/** A loan in short, whose amounts, terms and dates depend on each other: to try such rules by hand. */
import { amount, type FieldRow, form, innerList } from '@backend/exampleData/templates';

/**
 * For periods and months, which have no decimals.
 */
const WHOLE = { precision: 0 };

/**
 * The rule stands on the upper limit and gets the names of the columns to compare, plus `id`, the
 * name of the key that tells the rows apart.
 */
const limits = innerList('useConditionList', '利率区间', 'Ranges of rates', [
  ['low', '下限', 'From', 'InputNumberWidget', amount],
  [
    'high',
    '上限',
    'To',
    'InputNumberWidget',
    {
      ...amount,
      linkCalc: [{ function: 'checkRangeUpperLimit', params: { lowerLimit: 'low', upperLimit: 'high', id: 'id' } }],
    },
  ],
]);

/**
 * The defaults give the rules something to count with: 900 available, a contract of 500, and 12
 * periods with 3 months between rents. `loanAmount` is its own target, so the check can write back
 * into the field just edited. `limits` is itself a row and can stand among the plain ones.
 */
const LOAN: FieldRow[] = [
  ['creditAvailableAmount', '剩余可用额', 'Still available', 'InputNumberWidget', { ...amount, defaultValue: 900 }],
  [
    'financingAmount',
    '融资金额',
    'Financing amount',
    'InputNumberWidget',
    { ...amount, rules: [{ validator: 'financingContractAmountValidator' }] },
  ],
  ['principal', '合同金额', 'Contract amount', 'InputNumberWidget', { ...amount, defaultValue: 500 }],
  [
    'loanAmount',
    '放款金额',
    'Loan amount',
    'InputNumberWidget',
    { ...amount, linkCalc: [{ function: 'checkLoanAmount', target: 'loanAmount' }] },
  ],
  ['leasePeriod', '总期数', 'Periods', 'InputNumberWidget', { ...WHOLE, defaultValue: 12 }],
  ['rentalFrequency', '租金收取频次', 'Months between rents', 'InputNumberWidget', { ...WHOLE, defaultValue: 3 }],
  [
    'gracePeriod',
    '宽限期',
    'Grace period',
    'InputNumberWidget',
    { ...WHOLE, rules: [{ validator: 'validateSpecial' }] },
  ],
  [
    'signedOn',
    '签约日期',
    'Signed on',
    'DateWidget',
    { rules: [{ validator: 'compareDate', type: 'Newdata', operator: '<=', message: '签约日期不能晚于业务日期' }] },
  ],
  limits,
];

/**
 * Registered as `exampleLoan`, the code that the menu opens.
 */
export const loanSchema = form(LOAN);
