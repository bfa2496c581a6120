/*
 * Describes the two screens for contract_tax_info: a list that can be searched, exported and
 * totalled, and the form in which one invoice is entered. Both name the same fields, but the list
 * also shows the contract, the loan and the state, which the form doesn't offer.
 */
import {
  amount,
  at,
  EXPORT,
  type FieldRow,
  form,
  list,
  money,
  RESET,
  SAVE,
  SEARCH,
  shown,
  template,
} from '@backend/exampleData/templates';

const contract = { serviceName: 'contract', category: 'payment' };
/**
 * The minimum of 0 is meant inclusively. As amount is spread last, a must or rules of its own
 * would win over those given here.
 */
const positive = { must: true, rules: [{ min: 0 }], ...amount };

/**
 * The keys of isState are the codes of the parameter inputTaxState, so a new state needs an entry
 * in both.
 */
const BILLS: FieldRow[] = [
  ['issuer', '开票方', 'Issued by', 'InputWidget', { isDefaultSearchLabel: true, ...at('issuer', 260) }],
  shown('invoiceNo', '发票号码', 'Invoice no.', 130),
  ['invoiceDate', '开票日期', 'Issued on', 'DateWidget', at('invoiceDate', 110)],
  shown('contractCode', '合同编号', 'Contract no.', 110),
  shown('loanNum', '借据编号', 'Loan no.', 90),
  money('netAmount', '不含税金额', 'Net amount', 130),
  money('taxAmount', '进项税额', 'Input tax', 130),
  [
    'confirmState',
    '状态',
    'State',
    'SelectParamWidget',
    { paramCode: 'inputTaxState', isState: { 0: 'waiting', 1: 'good' }, ...at('confirmState', 130) },
  ],
];

export const examples = [
  template(
    'inputTaxManage',
    ['进项税票', 'Input invoices'],
    'contract_tax_info',
    list(BILLS, {
      search: ['issuer', 'invoiceNo', 'invoiceDate', 'contractCode', 'confirmState'],
      searchButtons: [SEARCH, RESET, EXPORT],
      totalUpFields: ['netAmount', 'taxAmount'],
    }),
    contract,
  ),
  template(
    'inputTaxBill',
    '进项税票',
    'contract_tax_info',
    form(
      [
        ['issuer', '开票方', 'Issued by', 'InputWidget', { must: true, maxLength: 80, isDefaultSearchLabel: true }],
        ['invoiceNo', '发票号码', 'Invoice no.', 'InputWidget', { must: true, maxLength: 40 }],
        ['invoiceDate', '开票日期', 'Issued on', 'DateWidget', { must: true }],
        ['netAmount', '不含税金额', 'Net amount', 'InputNumberWidget', positive],
        ['taxAmount', '进项税额', 'Input tax', 'InputNumberWidget', positive],
      ],
      [SAVE],
    ),
    contract,
  ),
];
