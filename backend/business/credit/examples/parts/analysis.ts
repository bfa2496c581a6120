/** What the analyst makes of an application before it goes to those who decide. */
import { type FieldRow, form } from '@backend/exampleData/templates';

/**
 * Spread after `must` in the rows below, which works because it does not set `must` itself.
 */
const wide = { colspan: 12, maxLength: 2000 };

/**
 * Amount, source of repayment and main risks are required. The amount starts at 0.01, so zero is
 * refused; the term may stay empty, but if given is a whole number from 1.
 */
const ANALYSIS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { disabled: true }],
  [
    'recommendedAmount',
    '建议授信金额',
    'Recommended amount',
    'InputNumberWidget',
    { must: true, precision: 2, rules: [{ min: 0.01 }] },
  ],
  ['term', '建议期限（月）', 'Months', 'InputNumberWidget', { precision: 0, rules: [{ min: 1 }] }],
  ['operations', '经营情况', 'Business', 'TextAreaWidget', wide],
  ['finances', '财务状况', 'Finances', 'TextAreaWidget', wide],
  ['repayment', '还款来源', 'Source of repayment', 'TextAreaWidget', { must: true, ...wide }],
  ['security', '担保评价', 'Security', 'TextAreaWidget', wide],
  ['risks', '主要风险', 'Main risks', 'TextAreaWidget', { must: true, ...wide }],
];

/**
 * The field names must match the keys that the example in limit_analysis_info stores.
 */
export const analysisSchema = form(ANALYSIS);
