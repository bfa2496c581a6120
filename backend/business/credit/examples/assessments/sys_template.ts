/*
 * Describes the form on which one user assesses a customer's risk of money laundering and another
 * may assess it again. Both halves stand in one list of fields: `first` locks the earlier answers
 * once refData.isRepeated is set, and `again` shows the later ones.
 */
import { type FieldRow, form, template } from '@backend/exampleData/templates';

/**
 * `more` is spread last so that it can override `must`: reRiskGrade passes `must: undefined` and
 * is required by its isMust expression instead, thus only in a repeated assessment.
 */
const risk = (name: string, chinese: string, english: string, more = {}): FieldRow => [
  name,
  chinese,
  english,
  'SelectParamWidget',
  { must: true, paramCode: 'launderRisk', ...more },
];
const who = { type: 'user' };
const long = { colspan: 12 };
/** Whoever assesses again leaves what was said before. */
const first = { disabled: '$refData.isRepeated' };
/** Only the repeated assessment says more. */
const again = { showExpression: 'refData.isRepeated || formData.reRiskGrade' };

const GRADE: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'DisplayWidget'],
  ['evaluator', '评估人', 'Assessed by', 'DisplayWidget', who],
  ['time', '评估日期', 'On', 'DisplayWidget'],
  risk('industryRisk', '行业风险', 'Industry', first),
  risk('regionRisk', '地域风险', 'Region', first),
  risk('businessRisk', '业务风险', 'Business', first),
  risk('riskGrade', '风险等级', 'Grade', first),
  ['grounds', '评估依据', 'Grounds', 'TextAreaWidget', { must: true, ...long, ...first }],
  risk('reRiskGrade', '复评等级', 'Second grade', { must: undefined, isMust: 'refData.isRepeated', ...again }),
  ['reEvaluator', '复评人', 'By', 'DisplayWidget', { ...who, ...again }],
  ['reTime', '复评日期', 'On', 'DisplayWidget', again],
  ['reGrounds', '复评说明', 'Comments', 'TextAreaWidget', { ...long, ...again }],
];

/**
 * The fact named in uiSchema has to be a field of GRADE.
 */
export const examples = [
  template(
    'LaunderMoneyRiskGrade',
    ['洗钱风险等级', 'Risk of money laundering'],
    'customer_launder_grade',
    { ...form(GRADE), uiSchema: { facts: ['riskGrade'] } },
    'credit',
  ),
];
