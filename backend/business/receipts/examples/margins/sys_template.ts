/** Deposits, what went in and out of them, and the request that one pays what is owed. */
import {
  amount,
  apart,
  at,
  type FieldRow,
  form,
  innerList,
  list,
  money,
  RESET,
  SEARCH,
  START,
  template,
} from '@backend/exampleData/templates';
import { type Title, text } from '@backend/server/texts';

const contract = { serviceName: 'contract', category: 'payment' };

/**
 * The list that both deposit requests start from: the start settings of marginDeduction and
 * marginReturn name its template, maginInfo, as their queryCode.
 */
const DEPOSITS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  ['contractCode', '合同编号', 'Contract no.', 'InputWidget', at('contractCode', 120)],
  ['loanNum', '借据编号', 'Loan no.', 'InputWidget', at('loanNum', 100)],
  ['payerName', '缴纳方', 'Paid by', 'InputWidget', at('payerName', 240)],
  money('marginCollectAmount', '保证金金额', 'Deposit'),
  money('marginRemain', '保证金余额', 'Left of it'),
];

/**
 * Codes and labels pair by position, so 'deduction', the second code, reads 抵扣. A new kind needs
 * its label at the same index.
 */
const KIND = {
  enum: ['fill', 'deduction', 'refund'],
  enumNames: [text(['缴纳、补足', 'Paid in']), text(['抵扣', 'Deducted']), text(['退还', 'Paid back'])],
};
/**
 * The same three columns serve two layouts, and the caller's place function decides which. The
 * lists of their own pass the name and width on to at; the table inside marginDetail ignores the
 * name and gives only a width. What place returns is spread after amount, so it wins where both
 * set the same key.
 */
const move = (place: (name: string, width: number) => object): FieldRow[] => [
  ['date', '日期', 'Date', 'DateWidget', place('date', 130)],
  ['kind', '类型', 'Kind', 'SelectWidget', place('kind', 130), KIND],
  ['amount', '金额', 'Amount', 'InputNumberWidget', { ...amount, ...place('amount', 150) }],
];
const MOVES = move((name, width) => at(name, width));

/**
 * The two lists made here differ only in code and title. Their command is JSON text whose '$$:'
 * strings point at props.refData, so whatever opens them has to provide activationId and payer
 * there.
 */
const moves = (code: string, title: Title) =>
  template(
    code,
    title,
    'account_receivable',
    list(MOVES, {
      search: [],
      searchButtons: [],
      command: JSON.stringify({ of: '$$:props.refData.activationId', by: '$$:props.refData.payer' }),
    }),
    contract,
  );

/**
 * The rows come with the record: users may neither add nor remove any.
 */
const given = { noAddButton: true, noRemoveButton: true };
/**
 * For columns that can only be read. It is spread after amount in due, so its two settings win
 * over any that amount may have.
 */
const shown = { disabled: true, editableInList: false };
const due = (name: string, chinese: string, english: string): FieldRow => [
  name,
  chinese,
  english,
  'InputNumberWidget',
  { ...amount, ...shown, width: 140, ...apart },
];
/**
 * Only thisCollectAmount can be typed, and its rule refuses anything below 0; the other columns
 * show the due it is set against.
 */
const DEDUCTED: FieldRow[] = [
  ['planCollectDate', '计划收款日', 'Due', 'DateWidget', { ...shown, width: 130, ...apart }],
  ['term', '期次', 'Term', 'InputWidget', { ...shown, width: 80, ...apart }],
  due('planCollectAmount', '计划收款金额', 'Amount due'),
  due('unCollectedAmount', '未收金额', 'Still open'),
  [
    'thisCollectAmount',
    '抵扣金额',
    'Deducted',
    'InputNumberWidget',
    { ...amount, editableInList: true, rules: [{ min: 0 }], width: 150, ...apart },
  ],
];

/**
 * The total is disabled, so it is filled by the linkCalc on deductList and not by hand. The target
 * there has to stay the name of the total's field, operateMoneyOk, which the template below also
 * lists among its facts.
 */
const DEDUCTION: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'DisplayWidget'],
  ['contractCode', '合同编号', 'Contract no.', 'DisplayWidget'],
  ['loanNum', '借据编号', 'Loan no.', 'DisplayWidget'],
  ['balance', '保证金余额', 'Left of the deposit', 'InputNumberWidget', { ...amount, disabled: true }],
  innerList(
    'deductList',
    '未收款项',
    'What is owed',
    DEDUCTED,
    { ...given, linkCalc: [{ function: 'deductedProcessor', target: 'operateMoneyOk' }] },
    { hidePagination: true },
  ),
  ['operateMoneyOk', '抵扣合计', 'Deducted in all', 'InputNumberWidget', { ...amount, disabled: true }],
  ['reason', '抵扣原因', 'Reason', 'TextAreaWidget', { must: true, colspan: 12, maxLength: 500 }],
];

/**
 * The code maginInfo is referred to by that spelling in the start settings, so it can't be changed
 * here alone. In maginDeduction the uiSchema follows the spread form and replaces any that form
 * returns.
 */
export const examples = [
  template(
    'maginInfo',
    ['保证金管理', 'Deposits'],
    'account_receivable',
    list(DEPOSITS, { search: ['custName', 'contractCode'], searchButtons: [START, SEARCH, RESET] }),
    contract,
  ),
  template(
    'marginDetail',
    ['抵扣/退还/补足明细', 'What went in and out'],
    'account_receivable',
    form(
      [
        innerList(
          'marginDetails',
          '明细',
          'Details',
          move((_, width) => ({ width, ...apart })),
          given,
          { hideOperationColumn: true, hidePagination: true },
        ),
      ],
      [],
    ),
    contract,
  ),
  moves('marginFillDetail', ['保证金补足明细', 'Paid into the deposit']),
  moves('marginOffsetDetail', ['保证金抵扣明细', 'Taken from the deposit']),
  template(
    'maginDeduction',
    ['保证金抵扣', 'Deduction from a deposit'],
    'contract_margin_deduction',
    { ...form(DEDUCTION), uiSchema: { facts: ['operateMoneyOk', 'balance'] } },
    contract,
  ),
];
