/*
 * Defines the form `limitQuotation` over the quotations in `quotation_collection`. Its field names
 * are those under which the quotation records store their values, so they have to change on both
 * sides at once. It shows six of the stored fields.
 */
import { apart, type FieldRow, form, template } from '../../exampleTemplates';

const amount = { precision: 2, width: 130, ...apart };

const QUOTATION: FieldRow[] = [
  ['quotationCode', '报价编号', 'Quotation', 'InputWidget', { width: 100, isDefaultSearchLabel: true, ...apart }],
  ['quotationName', '名称', 'Name', 'InputWidget', { width: 230, ...apart }],
  [
    'annualInterestRate',
    '年利率（%）',
    'Interest rate (%)',
    'InputNumberWidget',
    { precision: 4, width: 110, ...apart },
  ],
  ['leasePeriod', '期数', 'Payments', 'InputNumberWidget', { width: 80, ...apart }],
  ['selledReceivables', '转让的应收账款', 'Receivables', 'InputNumberWidget', amount],
  ['startDate', '起息日', 'Value date', 'DateWidget', { width: 110, ...apart }],
];

export const examples = [
  template('limitQuotation', ['报价', 'Quotations'], 'quotation_collection', form(QUOTATION), {
    serviceName: 'rent',
    category: 'credit',
  }),
];
