/** Lists in which loans and what is due on them are looked up. */
import {
  amount,
  apart,
  at,
  count,
  EXPORT,
  type FieldRow,
  form,
  innerList,
  late,
  list,
  money,
  officeTemplate,
  RESET,
  SEARCH,
  shown,
  sublist,
  template,
  withColumns,
} from '@backend/exampleData/templates';
import { loanCharts } from './parts/charts';

/**
 * Builds a date column 115 wide. The options in more are spread last, so they add to or override
 * what at gives, which is how some lists below preset a range.
 */
const date = (name: string, chinese: string, english: string, more = {}): FieldRow => [
  name,
  chinese,
  english,
  'DateWidget',
  { ...at(name, 115), ...more },
];
/**
 * Builds a state column whose isState maps a code to a look, such as 1 to 'good'. The cast keeps
 * the compiler from reporting an option that FieldRow does not know, so a misspelt one goes
 * unnoticed.
 */
const state = (name: string, paramCode: string, isState: Record<string, string>): FieldRow => [
  name,
  '状态',
  'State',
  'SelectParamWidget',
  { paramCode, isState, ...at(name, 115) } as FieldRow[4],
];

/**
 * This and the following single rows are shared by several lists below; a change to one shows up
 * wherever it is used.
 */
const CUSTOMER: FieldRow = [
  'custName',
  '客户名称',
  'Customer',
  'InputWidget',
  { isDefaultSearchLabel: true, ...at('custName') },
];
const LOAN = shown('loanNum', '借据编号', 'Loan no.');
const CONTRACT = shown('contractCode', '合同编号', 'Contract no.', 115);
const PAID_OUT = date('actualLoanDate', '放款日期', 'Paid out on');
const LOANED = money('loanAmount', '放款金额', 'Paid out', 125);
/**
 * Four decimals are kept for the rate, so 4.3525 is shown in full.
 */
const RATE: FieldRow = [
  'annualInterestRate',
  '年利率（%）',
  'Interest rate (%)',
  'InputNumberWidget',
  { precision: 4, ...at('annualInterestRate', 120) },
];
const LEFT = money('remainingPrincipal', '剩余本金', 'Principal left', 125);
const DAYS_LATE = count('overdueDays', '逾期天数', 'Days late', 90);
/**
 * A list of rows, not a single one, so it has to be spread where it is used.
 */
const LATE = late('overdueDays', money('overdueAmount', '逾期金额', 'Late', 130), DAYS_LATE);
/**
 * Codes 0 and 2 look alike, as waiting; 1 is the good one.
 */
const PAY_STATUS = state('payStatus', 'termPayStatus', { 0: 'waiting', 1: 'good', 2: 'waiting' });
const ENDS = date('endDate', '到期日', 'Ends on');

/**
 * Columns of the loan balances, and at the same time the part of loanQuery that is shown when no
 * kind of business is chosen.
 */
const LOANS: FieldRow[] = [CUSTOMER, LOAN, CONTRACT, LOANED, PAID_OUT, RATE, LEFT, ...LATE, ENDS];

/** What the list shows for each kind of business. */
const OF_LEASES = [
  'custName',
  'loanNum',
  'contractCode',
  'leaseType',
  'loanAmount',
  'actualLoanDate',
  'remainingPrincipal',
  'endDate',
];
/**
 * Each name must exist in BY_BUSINESS. Where leases show the actual date and the principal left,
 * manufacturers show the planned date and whether the loan is paid out.
 */
const OF_MANUFACTURERS = ['custName', 'loanNum', 'manufacturerName', 'loanAmount', 'estimateLoanDate', 'isPaidOut'];

/**
 * Holds the fields of every kind of business together; which of them appear is decided by the
 * column sets in loanQuery. The choice of business itself is marked isNoCondition.
 */
const BY_BUSINESS: FieldRow[] = [
  [
    'businessType',
    '业务类型',
    'Kind of business',
    'SelectParamWidget',
    { paramCode: 'loanBusiness', isNoCondition: true },
  ],
  ...LOANS,
  ['leaseType', '租赁类型', 'Kind of lease', 'SelectParamWidget', { paramCode: 'leaseType', ...at('leaseType', 120) }],
  shown('manufacturerName', '厂商', 'Manufacturer', 260),
  date('estimateLoanDate', '预计放款日', 'Planned for'),
  state('isPaidOut', 'payoutState', { 1: 'good', 0: 'waiting' }),
];

/**
 * The three commands and the three column sets correspond by position: all goes with the names of
 * LOANS, lease with OF_LEASES, Manufacturer with OF_MANUFACTURERS. The last two commands use the
 * codes of loanBusiness in the same order as pm_param. The first set is derived from LOANS, so a
 * new column there appears without a change here.
 */
const loanQuery = withColumns(
  list(BY_BUSINESS, {
    search: ['businessType', 'custName', 'loanNum'],
    command: JSON.stringify({ of: 'all' }),
    command1: JSON.stringify({ of: 'lease' }),
    command2: JSON.stringify({ of: 'Manufacturer' }),
  }),
  LOANS.map(([name]) => name),
  OF_LEASES,
  OF_MANUFACTURERS,
);

/**
 * The order matters, because OTHER_DUES and REPAYMENTS cut this list by position: 0 to 3 are
 * customer, loan, contract and term, 4 is the due date, and the amounts start at 5.
 */
const DUES: FieldRow[] = [
  CUSTOMER,
  LOAN,
  CONTRACT,
  count('term', '期次', 'Term', 70),
  date('planCollectDate', '计划收款日', 'Due', { defaultValue: '$:context.refData.planPayDateRange' }),
  money('planCollectAmount', '计划收款金额', 'Amount due', 125),
  money('collectedAmount', '已收金额', 'Collected', 125),
  ...late('overdueDays', money('openAmount', '未收金额', 'Still open', 125), DAYS_LATE, PAY_STATUS),
];
/**
 * Has the kind of payment in place of the term at position 3, and a due date preset from start and
 * end. Slicing DUES at 5 takes over the amounts, the lateness and the pay status.
 */
const OTHER_DUES: FieldRow[] = [
  CUSTOMER,
  LOAN,
  CONTRACT,
  ['paymentType', '款项', 'For', 'SelectParamWidget', { paramCode: 'dueFor', ...at('paymentType', 110) }],
  date('planCollectDate', '计划收款日', 'Due', { defaultValue: '$:[context.refData.start, context.refData.end]' }),
  ...DUES.slice(5),
];
/**
 * The first four rows of DUES, up to the term, joined to OTHER_DUES from position 4. The result is
 * the rent columns with the start and end range as preset, and without the kind of payment.
 */
const REPAYMENTS = [...DUES.slice(0, 4), ...OTHER_DUES.slice(4)];
/**
 * Same columns as DUES, but the due date is rebuilt without a defaultValue, so the list opens with
 * no date range filled in. Mapping leaves DUES itself untouched.
 */
const NOTICES = DUES.map(
  (row): FieldRow => (row[0] === 'planCollectDate' ? date('planCollectDate', '计划收款日', 'Due') : row),
);

/**
 * Replaces the shared PAID_OUT by a date of the same name with a preset range, so the search
 * starts with the period from the reference data.
 */
const PAYOUTS: FieldRow[] = [
  CUSTOMER,
  LOAN,
  CONTRACT,
  date('actualLoanDate', '放款日期', 'Paid out on', { defaultValue: '$:[context.refData.start, context.refData.end]' }),
  LOANED,
  shown('payeeName', '收款方', 'Paid to', 260),
  money('charges', '费用', 'Charges', 120),
  money('deposits', '保证金', 'Deposit', 120),
];

/**
 * Adds the report date to the loan's amounts and lateness, and leaves out contract number, payout
 * date and rate.
 */
const BALANCES: FieldRow[] = [
  CUSTOMER,
  LOAN,
  date('reportDate', '报送日期', 'Report date'),
  LOANED,
  LEFT,
  ...LATE,
  ENDS,
];

/**
 * adjustDate tells from when a rate can be changed; the rate and the principal left are the shared
 * rows.
 */
const RATES: FieldRow[] = [
  CUSTOMER,
  LOAN,
  CONTRACT,
  RATE,
  LEFT,
  date('adjustDate', '可调整自', 'Can change from'),
  ENDS,
];

/**
 * Sets the rate used in the schedule beside the one in force. Whether they agree is not worked out
 * here but read from isCurrent: 1 is labelled unchanged and looks good, 0 is labelled changed and
 * looks waiting.
 */
const TAXES: FieldRow[] = [
  CUSTOMER,
  LOAN,
  CONTRACT,
  count('taxRate', '租金表税率（%）', 'In schedule (%)', 130),
  count('currentRate', '现行税率（%）', 'In force (%)', 130),
  state('isCurrent', 'taxRateState', { 1: 'good', 0: 'waiting' }),
  money('openRent', '未收租金', 'Open rents', 125),
  money('openTax', '其中增值税', 'VAT in them', 125),
];

/**
 * Passes late only the days and the pay status, since a plan has no column for an overdue amount.
 */
const PLAN: FieldRow[] = [
  CUSTOMER,
  LOAN,
  count('term', '期次', 'Term', 70),
  date('payDate', '支付日', 'Due'),
  money('currentRent', '租金', 'Rent', 125),
  money('principal', '本金', 'Principal', 125),
  money('interest', '利息', 'Interest', 120),
  LEFT,
  ...late('overdueDays', DAYS_LATE, PAY_STATUS),
];

/**
 * One definition for both the list of rates and the form that edits a rate, so a must set here
 * concerns the form too. All four fields are mandatory.
 */
const FUND_COSTS: FieldRow[] = [
  ['term', '期限', 'Term', 'SelectParamWidget', { paramCode: 'limitYear', must: true, width: 140, ...apart }],
  [
    'multipleFundCostRate',
    '资金成本率（%）',
    'Cost of funds (%)',
    'InputNumberWidget',
    { must: true, precision: 4, width: 170, ...apart },
  ],
  ['effectiveDate', '生效日期', 'In force from', 'DateWidget', { must: true, width: 140, ...apart }],
  [
    'state',
    '状态',
    'State',
    'SelectParamWidget',
    { must: true, paramCode: 'valueDateState', isState: { 0: 'over', 1: 'good' }, width: 110, ...apart },
  ],
];
/**
 * Before saving, checkTimes is called with the service and the collection as plain text. They have
 * to match the rent service and the collection name given to the templates at the end.
 */
const fundCosts = {
  ...form(FUND_COSTS),
  beforeSave: [{ function: 'checkTimes', params: { serviceName: 'rent', collectionName: 'multiple_fund_cost_rate' } }],
};

const LOAN_TABLE = 'contract_loan_info_res';
const RECEIVABLES = 'account_receivable';
/**
 * Names no serviceName, unlike rent below, so the template is left to its default for the service.
 */
const payment = { category: 'payment' };
const rent = { serviceName: 'rent', category: 'payment' };
const OF_CUSTOMER = ['custName', 'loanNum', 'contractCode'];
/**
 * Common shape of the searchable lists: search, reset and export buttons, and a top button in the
 * app. The names in search and totalUpFields must be fields of rows. Without a third argument
 * totalUpFields is undefined and no sum is asked for, as with ACTIVATIONS.
 */
const searched = (rows: FieldRow[], search: readonly string[], totalUpFields?: string[]) =>
  list(rows, { search, searchButtons: [SEARCH, RESET, EXPORT], appHasTopButton: true, totalUpFields });
/**
 * The openAmount comes from within late in DUES, and OTHER_DUES and REPAYMENTS take it over by
 * slicing, so the same sums fit all three lists.
 */
const DUE_SUMS = ['planCollectAmount', 'collectedAmount', 'openAmount'];

/**
 * Shows a rate through a text widget and aligns it right like a figure; no precision is applied,
 * so the value appears as it is delivered.
 */
const rateText = (name: string, chinese: string, english: string): FieldRow => [
  name,
  chinese,
  english,
  'InputWidget',
  { ...at(name, 140), align: 'right' } as FieldRow[4],
];
/**
 * Keeps two rates side by side under names that differ by a final 1: annualInterestRate, and the
 * rate agreed with the customer in annualInterestRate1.
 */
const ACTIVATIONS: FieldRow[] = [
  ['debtorName', '债务人', 'Debtor', 'InputWidget', { isDefaultSearchLabel: true, ...at('debtorName') }],
  shown('uniqueNo', '借据编号', 'Loan no.'),
  shown('singleFactorProtocolCode', '单个保理协议编号', 'Agreement no.', 150),
  shown('activationNO', '放款次数', 'Payment', 90),
  date('activationDate', '放款日期', 'Paid out on'),
  money('accountsReceivableTransfer', '转让应收账款', 'Receivables sold', 150),
  rateText('annualInterestRate', '年利率（%）', 'Interest rate (%)'),
  rateText('annualInterestRate1', '对客利率（%）', 'Rate agreed (%)'),
  [
    'contractStatus',
    '合同状态',
    'Contract',
    'SelectParamWidget',
    { paramCode: 'contractState', isState: { 0: 'over', 1: 'good' }, ...at('contractStatus', 100) },
  ],
];

const CALCULATIONS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...apart }],
  [
    'annualInterestRate',
    '年利率（%）',
    'Interest rate (%)',
    'InputNumberWidget',
    { precision: 4, width: 150, ...apart },
  ],
  ['roe', 'ROE（%）', 'ROE (%)', 'InputNumberWidget', { ...amount, width: 130, ...apart }],
];

const SOLD: FieldRow[] = [
  ['invoiceNo', '发票号码', 'Invoice no.', 'InputWidget', apart],
  ['amount', '金额', 'Amount', 'InputNumberWidget', { ...amount, width: 180, ...apart }],
];
/**
 * The invoices can be neither added nor removed in the inner list, and their total stands above it
 * as a field of its own, not summed here.
 */
const INVOICES: FieldRow[] = [
  ['ContractCode', '合同编号', 'Contract no.', 'DisplayWidget'],
  ['accountsReceivableTransfer', '转让应收账款合计', 'Receivables in total', 'InputNumberWidget', amount],
  innerList('accountsReceivableList1', '发票', 'Invoices', SOLD, { noAddButton: true, noRemoveButton: true }),
];

/**
 * Account name, bank and number are mandatory, each with a length limit; the cost centre and the
 * remark may stay blank.
 */
const ACCOUNT: FieldRow[] = [
  ['accountName', '付款账户名称', 'Account name', 'InputWidget', { must: true, maxLength: 100 }],
  ['bankName', '开户银行', 'Bank', 'InputWidget', { must: true, maxLength: 100 }],
  ['accountNo', '银行账号', 'Account no.', 'InputWidget', { must: true, maxLength: 40 }],
  ['costCenter', '成本中心', 'Cost centre', 'InputWidget', { maxLength: 40 }],
  ['remark', '备注', 'Remark', 'TextAreaWidget', { colspan: 12, maxLength: 500 }],
];

/**
 * Text of the notice. The form receivableNotice supplies custName and contractCode; the
 * placeholders beginning with due, the lessor and today have to come from outside its fields.
 * Nothing is subtracted in the text: with 1000 planned and 400 collected, the 600 still open must
 * arrive ready in dueOpen. Both dates pass through longDate, and the figures are aligned right.
 */
const NOTICE = `
# 应收款到期通知书
致：{custName}
贵司在保理合同{contractCode}项下的第{dueTerm}期款项，到期日为{longDate(dueDate)}，明细如下：
| 计划收款金额（元） | 已收金额（元） | 应付金额（元） |
|---:|---:|---:|
| {duePlanned} | {dueCollected} | {dueOpen} |
请按期将款项付至我司账户；已经逾期的，请立即支付。
>> {lessor.name}
>> {longDate(today)}
`;

/**
 * Many of these lists read one of two collections, LOAN_TABLE or RECEIVABLES, and differ in
 * columns, search fields and sums. The repayment statistics do without searched, since they show a
 * dashboard and name repaymentChart as its schemaCode; that chart reaches the export through
 * loanCharts. The collection notice is tied to its fields by the code receivableNotice in the same
 * way. The last argument may be an object or, as for prAppReportQuery, a bare category.
 */
export const examples = [
  officeTemplate('collectionNotification', ['应收款到期通知书', 'Notice of what falls due'], NOTICE, {
    form: 'receivableNotice',
  }),
  template(
    'receivableNotice',
    ['应收款', 'Receivable'],
    RECEIVABLES,
    form([
      ['custName', '客户名称', 'Customer', 'DisplayWidget'],
      ['contractCode', '合同编号', 'Contract no.', 'DisplayWidget'],
    ]),
    payment,
  ),
  template(
    'activationDataAggregation',
    ['保理放款汇总', 'Factoring payments'],
    LOAN_TABLE,
    // No sum: what was sold with a contract stands in the row of each of its payments.
    searched(ACTIVATIONS, ['debtorName', 'uniqueNo', 'activationDate']),
    payment,
  ),
  template(
    'prAppReportQuery',
    ['ROE测算记录', 'Returns on equity'],
    'prApp_report',
    list(CALCULATIONS, { search: ['custName'] }),
    'credit',
  ),
  template('InvoiceList', ['发票', 'Invoices'], 'contract_main_info', form(INVOICES), {
    serviceName: 'contract',
    category: 'payment',
  }),
  template('VorbPaymentGBS', ['GBS付款账户', 'GBS account'], 'vorb_payment_info', form(ACCOUNT), {
    serviceName: 'credit',
    category: 'payment',
  }),
  template('loanQuery', ['借据查询', 'Loans'], LOAN_TABLE, loanQuery, payment),
  template(
    'loanQuerys',
    ['借据余额', 'Loan balances'],
    LOAN_TABLE,
    searched(LOANS, [...OF_CUSTOMER, 'endDate'], ['loanAmount', 'remainingPrincipal', 'overdueAmount']),
    payment,
  ),
  template(
    'loanQueryOther',
    ['放款查询', 'Payouts'],
    LOAN_TABLE,
    searched(PAYOUTS, [...OF_CUSTOMER, 'actualLoanDate'], ['loanAmount', 'charges', 'deposits']),
    payment,
  ),
  template(
    'loanDetail',
    ['放款明细', 'Payouts'],
    LOAN_TABLE,
    sublist([
      ['loanNum', '借据编号', 'Loan no.', 'InputWidget', { width: 110, ...apart }],
      ['loanAmount', '放款金额', 'Paid out', 'InputNumberWidget', { ...amount, width: 150, ...apart }],
      ['actualLoanDate', '放款日期', 'Paid out on', 'DateWidget', { width: 130, ...apart }],
      [
        'annualInterestRate',
        '年利率（%）',
        'Interest rate (%)',
        'InputNumberWidget',
        { precision: 4, width: 130, ...apart },
      ],
    ]),
    { serviceName: 'contract', category: 'payment' },
  ),
  template(
    'zx_dcMoneyQuery',
    ['征信贷款余额', 'Bureau balances'],
    LOAN_TABLE,
    searched(BALANCES, ['custName', 'loanNum'], ['loanAmount', 'remainingPrincipal', 'overdueAmount']),
    payment,
  ),
  template(
    'receivableQuery',
    ['应收租金', 'Rents due'],
    RECEIVABLES,
    searched(DUES, [...OF_CUSTOMER, 'planCollectDate', 'payStatus'], DUE_SUMS),
    payment,
  ),
  template(
    'repaymentStatistics',
    ['回款统计', 'Repayments'],
    RECEIVABLES,
    list(REPAYMENTS, {
      search: [...OF_CUSTOMER, 'planCollectDate', 'payStatus'],
      appHasTopButton: true,
      totalUpFields: DUE_SUMS,
      component: 'BizChartsDashboard',
      componentConfig: { schemaCode: 'repaymentChart' },
    }),
    payment,
  ),
  ...loanCharts,
  template(
    'receivableQueryOther',
    ['其他应收款', 'Other dues'],
    RECEIVABLES,
    searched(OTHER_DUES, [...OF_CUSTOMER, 'planCollectDate', 'payStatus'], DUE_SUMS),
    payment,
  ),
  template(
    'factorRentDueManage',
    ['保理到期管理', 'Factoring dues'],
    RECEIVABLES,
    searched(NOTICES, [...OF_CUSTOMER, 'planCollectDate'], ['openAmount']),
    payment,
  ),
  template(
    'amortisationPlan',
    ['摊销计划', 'Amortisation plans'],
    LOAN_TABLE,
    searched(PLAN, ['custName', 'loanNum', 'payDate', 'payStatus'], ['currentRent', 'principal', 'interest']),
    payment,
  ),
  template(
    'adjustInterestRate',
    ['利率调整', 'Interest rates'],
    LOAN_TABLE,
    searched(RATES, OF_CUSTOMER, ['remainingPrincipal']),
    rent,
  ),
  template(
    'taxRateAdjust',
    ['税率调整', 'Tax rates'],
    LOAN_TABLE,
    searched(TAXES, [...OF_CUSTOMER, 'isCurrent'], ['openRent', 'openTax']),
    rent,
  ),
  template(
    'multipleFundCostRate',
    ['资金成本率', 'Cost of funds'],
    'multiple_fund_cost_rate',
    list(FUND_COSTS, { search: ['term', 'state'], isCloseModalOnSave: true }),
    rent,
  ),
  template('multipleFundCostRateInfo', '资金成本率', 'multiple_fund_cost_rate', fundCosts, rent),
];
