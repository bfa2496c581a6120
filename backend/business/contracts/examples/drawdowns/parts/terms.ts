/** On which terms a drawdown is paid out, and what it costs: settled when it is accepted, changed by a supplementary agreement. */
import type { FieldRow } from '@backend/exampleData/templates';

const amount = { precision: 2 };

/** What operations settle before the contracts are drawn up. Later only the day of the payment may move. */
export const settled = { disabled: '$:context.props.refData.isSigning' } as const;
export const percent = { precision: 4, ...settled };
export const HELD_BACK: FieldRow = [
  'ifDeduct',
  '内扣',
  'Held back',
  'SelectWidget',
  { defaultValue: '0' },
  { enum: ['1', '0'], enumNames: ['是', '否'] },
];
export const ACCEPTED_CHARGES: FieldRow[] = [
  ['chargeType', '费用类型', 'Kind', 'SelectParamWidget', { must: true, paramCode: 'factorChargeType' }],
  ['factoringFeeRate', '每期费率（%）', 'Rate a period (%)', 'InputNumberWidget', { precision: 4 }],
  ['chargeScale', '比例（%）', 'Share (%)', 'InputNumberWidget', { precision: 4 }],
  [
    'chargeAmount',
    '费用金额',
    'Charge',
    'InputNumberWidget',
    // An amount that is typed by hand follows from no rate any more.
    { ...amount, linkCalc: [{ function: 'twoEmptyValuesProcessor', target: 'factoringFeeRate,chargeScale' }] },
  ],
  HELD_BACK,
];

export const TERMS: FieldRow[] = [
  ['annualInterestRate', '年利率（%）', 'Rate a year (%)', 'InputNumberWidget', { must: true, ...percent }],
  ['leasePeriod', '期限（月）', 'Months', 'InputNumberWidget', { must: true, precision: 0, ...settled }],
  ['algTemplate', '还款方式', 'Repayment', 'SelectParamWidget', { must: true, paramCode: 'algTemplate', ...settled }],
  [
    'rentalFrequency',
    '还款频次',
    'Repaid every',
    'SelectParamWidget',
    { must: true, paramCode: 'rentalFrequency', ...settled },
  ],
];
