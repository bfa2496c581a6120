/*
 * Gathers the example forms into one list of templates. The larger schemas come from `parts`, and
 * only the short sample form is described here. Each template joins a code, which menus and lists
 * use to open it, with a title, a collection and a schema.
 */
import { type FieldRow, form, template } from '@backend/exampleData/templates';
import { chargesSchema } from './parts/charges';
import { customerSchema } from './parts/customer';
import { datesSchema } from './parts/dates';
import { displaySchema } from './parts/displays';
import { followUpSchema } from './parts/followUps';
import { numberSchema } from './parts/numbers';
import { ratesSchema } from './parts/rates';
import { loanSchema } from './parts/termsAndAmounts';

/**
 * Shows the usual shapes of a row: one with a required value, one without options, one with a rule
 * that refuses amounts below 0, and one with a wide field.
 */
const DEMO: FieldRow[] = [
  ['name', '名称', 'Name', 'InputWidget', { must: true }],
  ['date', '日期', 'Date', 'DateWidget'],
  ['amount', '金额', 'Amount', 'InputNumberWidget', { precision: 2, rules: [{ min: 0 }] }],
  ['remark', '备注', 'Remark', 'TextAreaWidget', { colspan: 12 }],
];

/**
 * A title is either one text or a pair of Chinese and English.
 */
export const examples = [
  template('Demo11111', ['示例表单', 'Sample form'], 'example_demo', form(DEMO)),
  template('exampleCustomer', ['客户档案', 'Customer record'], 'example_customer', customerSchema),
  template('exampleLoan', '金额与期限', 'example_loan', loanSchema),
  template('exampleRates', '利率与税率', 'example_rates', ratesSchema),
  template('exampleDates', '日期与还款', 'example_dates', datesSchema),
  template('exampleCharges', '费用与放款', 'example_charges', chargesSchema),
  template('exampleNumbers', '各类编号', 'example_number', numberSchema),
  template('exampleDisplays', '显示与引用数据', 'example_display', displaySchema),
  template('exampleVisit', '拜访、评级与开票', 'example_visit', followUpSchema),
];
