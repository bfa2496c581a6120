/** The application by which the rent of a loan starts, and the loans that wait for it. */
import {
  amount,
  at,
  type FieldRow,
  fields,
  innerList,
  list,
  RESET,
  SAVE,
  SEARCH,
  START,
  together,
} from '@backend/exampleData/templates';

/**
 * Each row reads as field name, Chinese label, English label, widget and options. The payout day
 * is `actualLoanDate` in this list but `loanDateReal` in the form below.
 */
const LOANS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  ['loanNum', '借据编号', 'Loan no.', 'InputWidget', at('loanNum', 110)],
  ['contractCode', '合同编号', 'Contract no.', 'InputWidget', at('contractCode', 110)],
  ['loanAmount', '放款金额', 'Paid out', 'InputNumberWidget', { ...amount, ...at('loanAmount', 150) }],
  ['actualLoanDate', '放款日', 'Payout', 'DateWidget', at('actualLoanDate', 120)],
  ['plannedStart', '计划起租日', 'Planned start', 'DateWidget', at('plannedStart', 120)],
];

/**
 * Each name under `search` is also a column of `LOANS`, so a renamed column has to be renamed here
 * too.
 */
export const loansToStart = list(LOANS, {
  search: ['custName', 'loanNum', 'contractCode'],
  searchButtons: [START, SEARCH, RESET],
});

/**
 * Of these fields only the start day and the choice of funding are entered; the others are shown
 * or disabled. `ifFinancing` begins as '0', which keeps the funding part hidden until '1' is
 * chosen.
 */
const START_DAY: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'DisplayWidget'],
  ['loanNum', '借据编号', 'Loan no.', 'DisplayWidget'],
  ['contractCode', '合同编号', 'Contract no.', 'DisplayWidget'],
  ['loanAmount', '放款金额', 'Paid out', 'InputNumberWidget', { ...amount, disabled: true }],
  ['loanDateReal', '放款日', 'Payout', 'DisplayWidget'],
  ['loanEndDate', '原计划到期日', 'Planned end', 'DisplayWidget'],
  ['onHireStartDate', '起租日', 'Rent starts on', 'DateWidget', { must: true }],
  [
    'ifFinancing',
    '是否融资',
    'Funded by a loan of its own',
    'RadioParamWidget',
    { must: true, paramCode: 'custYesNo', defaultValue: '0' },
  ],
];

/** Typed beside the form, into its data. */
const PLANS: FieldRow[] = [
  ['agreedRepayMent', '约定还款明细', 'Agreed repayments', 'DisplayWidget', { showExpression: 'false' }],
  ['algorithmItemInfo', '分段明细', 'Segments', 'DisplayWidget', { showExpression: 'false' }],
];

const isFunded = "rootFormData.ifFinancing == '1'";
/**
 * One expression decides both whether a field shows and whether it must be filled, so a hidden
 * field can't block saving as a missing one.
 */
const funded = { showExpression: isFunded, isMust: isFunded };
/**
 * Repeats the funding test, because '02' may still stand in the data after `ifFinancing` went back
 * to '0'.
 */
const isByPlan = `${isFunded} && rootFormData.financeRepayMethod == '02'`;

const FUNDING: FieldRow[] = [
  ['financeRepayMethod', '融资还款方式', 'Repaid', 'SelectParamWidget', { paramCode: 'financeRepayMethod', ...funded }],
  ['financeAmount', '融资金额', 'Amount', 'InputNumberWidget', { ...amount, rules: [{ min: 0.01 }], ...funded }],
  ['financeRetDate', '融资计息日', 'Value date', 'DateWidget', funded],
  ['financePeriod', '融资期限（月）', 'Months', 'InputNumberWidget', { precision: 0, rules: [{ min: 1 }], ...funded }],
];

/**
 * The list shows for '02', by a plan. For '01', all at the end, the fields of `FUNDING` are
 * enough.
 */
const REPAYMENTS: FieldRow[] = [
  innerList(
    'financialRepayMent',
    '融资还款明细',
    'Repayments of the funding',
    [
      ['planPayDate', '计划还款日期', 'Due', 'DateWidget', { must: true }],
      ['planPrincipal', '计划还款金额', 'Principal', 'InputNumberWidget', { must: true, ...amount }],
    ],
    { showExpression: isByPlan },
  ),
];

/**
 * Three groups of fields become one form. `PLANS` adds nothing visible, but it keeps both plan
 * fields part of the form's data.
 */
export const startingRent = {
  type: 'object' as const,
  ...together(
    fields([...START_DAY, ...PLANS]),
    fields(FUNDING, { group: ['融资', 'Funding'] }),
    fields(REPAYMENTS, { group: ['融资还款明细', 'Repayments of the funding'] }),
  ),
  buttons: [SAVE],
  uiSchema: { facts: ['loanAmount', 'onHireStartDate'] },
};
