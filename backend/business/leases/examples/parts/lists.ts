/** Lists around loans: what is late, how all stand at a month's end, and the days from which interest runs. */
import {
  amount,
  apart,
  at,
  count,
  EXPORT,
  type FieldRow,
  form,
  late,
  list,
  money,
  RESET,
  SAVE,
  SEARCH,
  shown,
  sublist,
  template,
  without,
} from '@backend/exampleData/templates';

/**
 * A constant, so that rows can take it by shorthand. The fields that carry it are those that
 * without() removes from the two lists below.
 */
const isNoCondition = true;

/**
 * Shared by the overdue list and the portfolio, where late() gets it together with the amount that
 * is late.
 */
const DAYS_LATE = count('overdueDays', '逾期天数', 'Days late', 80);

/**
 * The first three rows are what the user asks with, the others are results. Choosing a released
 * contract fills two fields at once: the number that is seen, and the hidden contractId with the
 * uniqueId of the contract.
 */
const OVERDUE: FieldRow[] = [
  ['contractId', '合同', 'Contract', 'InputWidget', { showExpression: 'false', isNoCondition }],
  [
    'contractCode',
    '合同编号',
    'Contract no.',
    'SelectSchemaWidget',
    {
      isNoCondition,
      isDefaultSearchLabel: true,
      serviceName: 'contract',
      code: 'contractChoice',
      onlyRelease: true,
      mapValues: { contractId: 'uniqueId', contractCode: 'content.formData.ContractCode' },
    },
  ],
  ['planOverDate', '计算日期', 'As of', 'DateWidget', { isNoCondition }],
  shown('planCollectDate', '计划收款日', 'Due', 100),
  shown('term', '期次', 'Term', 50),
  money('planCollectAmount', '计划收款金额', 'Amount due', 110),
  shown('thisCollectDate', '收款日期', 'Collected on', 100),
  money('thisCollectAmount', '收款金额', 'Collected', 100),
  ...late('overdueDays', money('overduePayment', '逾期未还金额', 'Still open', 110), DAYS_LATE),
  money('planOverdueInterest', '应收逾期利息', 'Late charge', 110),
  shown('overdueInterestPayDate', '逾期利息收款日', 'Charge paid on', 120),
  money('collectedOverdueInterest', '已收逾期利息', 'Charge paid', 110),
  money('upaidOverdueInterest', '未收逾期利息', 'Charge open', 110),
];
/**
 * The search names contractCode and planOverDate, so list() has to get their rows first; only then
 * can they be left out.
 */
const overdue = without(
  list(OVERDUE, { search: ['contractCode', 'planOverDate'] }),
  'contractId',
  'contractCode',
  'planOverDate',
);

/**
 * The report date is required, because the whole portfolio is asked for as of that day. The range
 * of days late is both a result and something to search by.
 */
const PORTFOLIO: FieldRow[] = [
  ['period', '报告日期', 'Report date', 'DateWidget', { must: true, isNoCondition }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  shown('loanNum', '借据编号', 'Loan no.', 90),
  shown('contractCode', '合同编号', 'Contract no.', 100),
  money('remainingPrincipal', '剩余本金', 'Principal left'),
  ...late('overdueDays', money('overdueAmount', '逾期金额', 'Late', 120), DAYS_LATE, [
    'overdueRange',
    '逾期区间',
    'Range',
    'SelectParamWidget',
    { paramCode: 'overdueRange', ...at('overdueRange', 130) },
  ]),
  money('accruedInterest', '应计利息', 'Accrued interest', 110),
  money('loanAmount', '放款金额', 'Paid out'),
  money('unfunded', '未放款金额', 'Not paid out yet', 120),
  shown('endDate', '到期日', 'Ends on', 100),
];
/**
 * The command is JSON text with a placeholder for the date in the search form, so period has to
 * remain a search field although it is removed from the rows. Only amounts are totalled: a sum of
 * days late would say nothing.
 */
const portfolio = without(
  list(PORTFOLIO, {
    search: ['period', 'custName', 'overdueRange'],
    appHasTopButton: true,
    command: JSON.stringify({ of: '$$:queryFormData.period' }),
    totalUpFields: ['remainingPrincipal', 'overdueAmount', 'accruedInterest', 'loanAmount', 'unfunded'],
  }),
  'period',
);

/**
 * In the rows with amounts the width stands after the spread of amount, so the one given here
 * holds whatever amount brings along.
 */
const BALANCE: FieldRow[] = [
  ['balanceDate', '余额日期', 'Month end', 'DateWidget', { width: 110, ...apart }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...apart }],
  ['loanNum', '借据编号', 'Loan no.', 'InputWidget', { width: 100, ...apart }],
  ['remainingPrincipal', '剩余本金', 'Principal left', 'InputNumberWidget', { ...amount, width: 150, ...apart }],
  ['accruedInterest', '应计利息', 'Accrued interest', 'InputNumberWidget', { ...amount, width: 130, ...apart }],
  // Of a month's end only the amount is kept.
  ...late('overdueAmount', [
    'overdueAmount',
    '逾期金额',
    'Late',
    'InputNumberWidget',
    { ...amount, width: 130, ...apart },
  ]),
];
/**
 * With as const the type stays the literal 'primary' instead of widening to string.
 */
const CARRY = { btnName: '月末结转', enName: 'Keep last month', type: 'primary', onClick: 'accrualManage' } as const;

/**
 * Kept out of ADJUSTMENT because the list of adjustments shows the state while their form doesn't
 * ask for it. isState ties the value 0 to over and 1 to good.
 */
const STATE: FieldRow = [
  'state',
  '状态',
  'State',
  'SelectParamWidget',
  { paramCode: 'valueDateState', width: 90, isState: { 0: 'over', 1: 'good' }, ...apart },
];

/**
 * Choosing a customer, who must be released, fills in custId and both names, so the adjustment is
 * tied to the uniqueId and not just to a name. The day can be from 1 to 31, and the date from
 * which it holds goes through the validator notBeforeToday.
 */
const ADJUSTMENT: FieldRow[] = [
  [
    'custName',
    '客户名称',
    'Customer',
    'SelectSchemaWidget',
    {
      must: true,
      isDefaultSearchLabel: true,
      serviceName: 'customer',
      code: 'custBasicInfo',
      onlyRelease: true,
      mapValues: {
        custId: 'uniqueId',
        custName: 'content.formData.custName',
        custEnglishName: 'content.formData.custEnglishName',
      },
      ...apart,
    },
  ],
  [
    'startDate',
    '每月起息日',
    'Day of the month',
    'InputNumberWidget',
    { must: true, precision: 0, rules: [{ min: 1, max: 31 }], width: 130, ...apart },
  ],
  [
    'effectDate',
    '生效日',
    'Valid from',
    'DateWidget',
    { must: true, rules: [{ validator: 'notBeforeToday' }], width: 120, ...apart },
  ],
  ['remark', '调整原因', 'Reason', 'TextAreaWidget', { must: true, colspan: 12, maxLength: 500, width: 260, ...apart }],
];
/**
 * A column for the list alone; the form is made from ADJUSTMENT without it.
 */
const UPLOAD: FieldRow = ['upload', '附件上传', 'Files', 'DisplayWidget', { width: 190, ...apart }];

/**
 * The last row is a copy of STATE whose options also have must. STATE itself must not be changed,
 * since the list of adjustments uses the same array. slice() gives a plain array and loses the
 * tuple type, hence the cast.
 */
const REFERENCE: FieldRow[] = [
  [
    'startDate',
    '每月首期还款日',
    'Day of the month',
    'InputNumberWidget',
    { must: true, precision: 0, rules: [{ min: 1, max: 31 }], width: 170 },
  ],
  ['effectiveDate', '生效日', 'Valid from', 'DateWidget', { must: true, width: 130 }],
  [...STATE.slice(0, 4), { ...STATE[4], must: true }] as unknown as FieldRow,
];

/**
 * Shared by the templates of the contract service. overdueCalculate passes only the text 'payment'
 * in its place.
 */
const contract = { serviceName: 'contract', category: 'payment' };
const rent = { serviceName: 'rent', category: 'credit' };

/**
 * These are the columns of the picker that OVERDUE opens by the code contractChoice. It reads
 * content.formData.ContractCode, with a capital C, so the spelling matters.
 */
const CHOICE: FieldRow[] = [
  ['ContractCode', '合同编号', 'Contract no.', 'InputWidget', { isDefaultSearchLabel: true, width: 130, ...apart }],
  ['custName', '客户名称', 'Customer', 'InputWidget', apart],
  ['principal', '合同金额', 'Amount', 'InputNumberWidget', { ...amount, width: 150, ...apart }],
];

/**
 * Lists and forms come in pairs over one collection, but the codes don't follow one pattern:
 * valueDateAdjustment is a form and its list ends in Query, whereas firstRepayReference is the
 * list and its form ends in Info. Pickers and pages refer to these codes, so check them before
 * renaming.
 */
export const loanLists = [
  template('contractChoice', ['合同', 'Contract'], 'contract_main_info', sublist(CHOICE), contract),
  template('overdueCalculate', ['逾期计算', 'Late rents'], 'account_receivable', overdue, 'payment'),
  template('portfolioQuery', ['资产组合', 'Portfolio'], 'contract_loan_info_res', portfolio, contract),
  template(
    'monthBalanceQuery',
    ['月末余额', 'Month balances'],
    'month_balance_info',
    list(BALANCE, {
      search: ['balanceDate', 'custName'],
      searchButtons: [CARRY, SEARCH, RESET, EXPORT],
      appHasTopButton: true,
    }),
    contract,
  ),
  template(
    'valueDateAdjustmentQuery',
    ['起息日特殊调整', 'Special value dates'],
    'startDate_adjustment',
    list([...ADJUSTMENT, STATE, UPLOAD], {
      search: ['custName', 'state'],
      isCloseModalOnSave: true,
      appHasTopButton: true,
    }),
    contract,
  ),
  template(
    'valueDateAdjustment',
    ['起息日特殊调整', 'Special value dates'],
    'startDate_adjustment',
    form(ADJUSTMENT, [SAVE]),
    contract,
  ),
  template(
    'firstRepayReference',
    ['首期还款日参照', 'First repayments'],
    'first_repay_reference',
    list(REFERENCE, { search: ['state'], isCloseModalOnSave: true }),
    rent,
  ),
  template('firstRepayReferenceInfo', '首期还款日参照', 'first_repay_reference', form(REFERENCE), rent),
];
