/** Loans that end before their plan does. */
import {
  amount,
  at,
  count,
  type FieldRow,
  form,
  late,
  list,
  money,
  RESET,
  SEARCH,
  START,
  shown,
  template,
} from '@backend/exampleData/templates';

const CUSTOMER: FieldRow = [
  'custName',
  '客户名称',
  'Customer',
  'InputWidget',
  { isDefaultSearchLabel: true, ...at('custName') },
];
/**
 * `late` is given two rows and hands back a list; the cast tells the compiler that both are there,
 * so that each can be placed by name. The keys of `isState` are the codes of 'termPayStatus': 2,
 * paid in part, is marked as waiting just as 0 is.
 */
const [DAYS_LATE, STATE] = late('overdueDays', count('overdueDays', '逾期天数', 'Days late'), [
  'payStatus',
  '还款状态',
  'State',
  'SelectParamWidget',
  { paramCode: 'termPayStatus', isState: { 0: 'waiting', 1: 'good', 2: 'waiting' }, ...at('payStatus', 110) },
]) as [FieldRow, FieldRow];
const LOAN = shown('loanNum', '借据编号', 'Loan no.');
/**
 * Shared by both lists, so a term looks the same where it is ticked and where the rents are shown
 * in detail.
 */
const TERM: FieldRow[] = [
  count('term', '期次', 'Term', 70),
  ['payDate', '支付日', 'Due', 'DateWidget', at('payDate', 120)],
  money('currentRent', '租金', 'Rent', 130),
];
const REST = money('remainingPrincipal', '剩余本金', 'Principal left', 150);

/**
 * The list from which a term is ticked; its rows come from many customers, hence the customer and
 * contract columns.
 */
const TERMS: FieldRow[] = [
  CUSTOMER,
  LOAN,
  shown('contractCode', '合同编号', 'Contract no.', 130),
  ...TERM,
  REST,
  DAYS_LATE,
  STATE,
];

/**
 * The rents of one contract: who it belongs to is known by then, and each rent is split into
 * principal and interest instead.
 */
const RENTS: FieldRow[] = [
  LOAN,
  ...TERM,
  money('principal', '本金', 'Principal', 130),
  money('interest', '利息', 'Interest', 110),
  REST,
  money('collectedAmount', '已收金额', 'Collected', 130),
  DAYS_LATE,
  STATE,
];

/**
 * The value is an expression in a string, not a boolean. Fields with it belong to the form without
 * being shown.
 */
const hidden = { showExpression: 'false' };
/**
 * For figures that are worked out: they look like other amounts, but can't be typed over.
 */
const fixed = { ...amount, disabled: true };
/**
 * Hung on both the end date and the compensation rate, so a change of either renews all three
 * figures together. The targets are one string, parted by commas, and must match the field names
 * in `REQUEST`.
 */
const linkCalc = [{ function: 'calEarlyEndInterest', target: 'earlyInterest,earlyTotal,penalty' }];

/**
 * First come the facts of the loan, then the date and the rate that the applicant enters, then the
 * three figures that follow from them, and last the hidden values. The rate is a percentage from 0
 * to 100 with two decimals, so 1 means 1 %.
 */
const REQUEST: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'DisplayWidget'],
  ['contractCode', '合同编号', 'Contract no.', 'DisplayWidget'],
  ['loanNum', '借据编号', 'Loan no.', 'DisplayWidget'],
  ['term', '结清期次', 'Ends with term', 'DisplayWidget'],
  ['collectedDate', '上期支付日', 'Last pay day', 'DisplayWidget'],
  ['nextPayDate', '下期支付日', 'Next pay day', 'DisplayWidget'],
  ['restPrincipal', '剩余本金', 'Principal left', 'InputNumberWidget', fixed],
  [
    'endDate',
    '提前结清日',
    'Ends on',
    'DateWidget',
    {
      must: true,
      rules: [{ validator: 'earlyEndDateCompare' }],
      linkCalc,
      disableValues: '$:dayjs()',
      operator: '<',
    },
  ],
  [
    'defaultRate',
    '违约金比例（%）',
    'Compensation (%)',
    'InputNumberWidget',
    { must: true, precision: 2, rules: [{ min: 0, max: 100 }], linkCalc },
  ],
  ['earlyInterest', '结清利息', 'Interest', 'InputNumberWidget', { ...fixed, must: true }],
  ['earlyTotal', '本息合计', 'Principal and interest', 'InputNumberWidget', { ...fixed, must: true }],
  ['penalty', '违约金', 'Compensation', 'InputNumberWidget', { ...fixed, must: true }],
  ['remark', '结清原因', 'Reason', 'TextAreaWidget', { must: true, colspan: 12, maxLength: 500 }],
  // The interest is asked for with these.
  ['planCollectDateLast', '计息起始日', 'Interest from', 'DisplayWidget', hidden],
  ['annualInterestRate', '年利率（%）', 'Interest rate (%)', 'DisplayWidget', hidden],
  ['yearCountDays', '年计息天数', 'Days of the year', 'DisplayWidget', hidden],
  ['pricipalList', '未还期次', 'Open terms', 'DisplayWidget', hidden],
];

/**
 * For the two lists of rents; the request itself belongs to the service 'contract' and names that
 * on its own.
 */
const rent = { serviceName: 'rent', category: 'payment' };

/**
 * The first template is the list that the start page names as its `queryCode`, so that code must
 * stay the same in both places. The second has no search, because its contract comes from the page
 * around it. Its totals leave out `remainingPrincipal`: that is a balance, and adding 300 left
 * after one term to 200 left after the next would give 500 that nobody owes.
 */
export const examples = [
  template(
    'prePaymentDetail',
    ['提前结清', 'Early settlement'],
    'rent_collection',
    list(TERMS, {
      search: ['custName', 'loanNum', 'contractCode', 'payStatus'],
      searchButtons: [START, SEARCH, RESET],
    }),
    rent,
  ),
  template(
    'earlyEndQueryRentTable1',
    ['租金明细', 'Rents'],
    'rent_collection',
    list(RENTS, {
      search: [],
      searchButtons: [],
      command: JSON.stringify({ of: '$$:props.refData.contractId' }),
      totalUpFields: ['currentRent', 'principal', 'interest', 'collectedAmount'],
    }),
    rent,
  ),
  template(
    'earlyRepayment',
    ['提前结清申请', 'Early settlement'],
    'early_repayment_info',
    { ...form(REQUEST), uiSchema: { facts: ['endDate', 'earlyTotal', 'penalty'] } },
    { serviceName: 'contract', category: 'payment' },
  ),
];
