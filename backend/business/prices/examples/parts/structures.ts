/** How rents of a kind of customers are reckoned, and for how many months the firm's prices hold then. */
import { apart, type FieldRow, form } from '@backend/exampleData/templates';
import { text } from '@backend/server/texts';

/**
 * Whole months from 1 on, for both ends of the term.
 */
const months = { precision: 0, rules: [{ min: 1 }], width: 110, ...apart };
/**
 * `more` is spread last, so a row can replace the usual width, as `state` does with 100 for 130.
 */
const choice = (paramCode: string, more?: object) => ({ paramCode, width: 130, ...apart, ...more });

/**
 * Each row holds the field's name, its Chinese and English labels, the widget and the options.
 * `maxPeriod` has to spread `months.rules` into its own `rules`, since that key replaces the
 * shared one and the minimum of 1 would be lost. Its comparison lets both ends be equal: 12 to 12
 * passes, 12 to 6 is refused.
 */
export const STRUCTURES: FieldRow[] = [
  [
    'schemaName',
    '还款结构名称',
    'Name',
    'InputWidget',
    { must: true, placeholder: '季度等额租金', isDefaultSearchLabel: true, ...apart },
  ],
  ['businessType', '业务分类', 'Business category', 'SelectParamWidget', choice('leaseType', { must: true })],
  ['segment', '业务领域', 'Business field', 'SelectParamWidget', choice('businessAreas', { must: true })],
  ['schemaMark', '结构标识', 'Mark', 'SelectParamWidget', choice('schemaMark')],
  ['businessUnit', '适用客户领域', 'For customers in', 'SelectParamWidget', choice('businessUnit')],
  ['algTemplate', '租金计算方式', 'Rents by', 'SelectParamWidget', choice('algTemplate')],
  ['minPeriod', '最短期限（月）', 'Months from', 'InputNumberWidget', months],
  [
    'maxPeriod',
    '最长期限（月）',
    'Months up to',
    'InputNumberWidget',
    {
      ...months,
      rules: [
        ...months.rules,
        {
          validator: 'compare',
          compareTo: 'minPeriod',
          operator: '>=',
          message: text(['最长期限不能短于最短期限', 'The longest term is below the shortest one']),
        },
      ],
    },
  ],
  [
    'state',
    '状态',
    'State',
    'SelectParamWidget',
    choice('priceLabelState', { isState: true, defaultValue: '1', width: 100 }),
  ],
];

/**
 * The form made from the rows, with two checks named to run before a save.
 */
export const structureSchema = {
  ...form(STRUCTURES),
  beforeSave: [{ function: 'pricingSchemaVerification' }, { function: 'pricingSchemaVerificationPlus' }],
};
