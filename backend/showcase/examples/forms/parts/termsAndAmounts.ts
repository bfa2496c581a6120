/** A loan in short, whose amounts, terms and dates depend on each other: to try such rules by hand. */
import { type FieldRow, form, innerList } from '@backend/exampleData/templates';

const AMOUNT = { precision: 2 };
const WHOLE = { precision: 0 };

const limits = innerList('useConditionList', '利率区间', 'Ranges of rates', [
  ['low', '下限', 'From', 'InputNumberWidget', AMOUNT],
  [
    'high',
    '上限',
    'To',
    'InputNumberWidget',
    {
      ...AMOUNT,
      linkCalc: [{ function: 'checkRangeUpperLimit', params: { lowerLimit: 'low', upperLimit: 'high', id: 'id' } }],
    },
  ],
]);

const LOAN: FieldRow[] = [
  ['creditAvailableAmount', '剩余可用额', 'Still available', 'InputNumberWidget', { ...AMOUNT, defaultValue: 900 }],
  [
    'financingAmount',
    '融资金额',
    'Financing amount',
    'InputNumberWidget',
    { ...AMOUNT, rules: [{ validator: 'financingContractAmountValidator' }] },
  ],
  ['principal', '合同金额', 'Contract amount', 'InputNumberWidget', { ...AMOUNT, defaultValue: 500 }],
  [
    'loanAmount',
    '放款金额',
    'Loan amount',
    'InputNumberWidget',
    { ...AMOUNT, linkCalc: [{ function: 'checkLoanAmount', target: 'loanAmount' }] },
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

export const loanSchema = form(LOAN);
