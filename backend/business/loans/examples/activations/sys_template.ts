/** Payouts under contracts, and the projects of customers who are checked afterwards. */
import {
  amount,
  apart,
  at,
  type FieldRow,
  form,
  givenRows,
  innerList,
  late,
  list,
  template,
} from '@backend/exampleData/templates';

/**
 * Last argument of each template below, so a change of service or category here moves the lists
 * and the forms together.
 */
const contract = { serviceName: 'contract', category: 'payment' };

/**
 * Serves twice: as the columns of activationQuery and, spread into BASIC, as the first five fields
 * of the activationBasicInfo form. A row added or renamed here changes both, and the search names
 * of the list have to follow.
 */
const PAYOUTS: FieldRow[] = [
  ['loanNum', '借据编号', 'Loan no.', 'InputWidget', { width: 110, ...apart }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...apart }],
  ['contractCode', '合同编号', 'Contract no.', 'InputWidget', { width: 130, ...apart }],
  ['loanAmount', '放款金额', 'Paid out', 'InputNumberWidget', { ...amount, width: 150, ...apart }],
  ['actualLoanDate', '放款日期', 'Paid out on', 'DateWidget', { width: 130, ...apart }],
];

/**
 * Takes the add and remove buttons off both inner lists of BASIC, so their number of rows stays as
 * delivered.
 */
const shown = { noAddButton: true, noRemoveButton: true };
/**
 * Leaves out the operation column and the paging, so an inner list stands on one page with nothing
 * to click per row.
 */
const whole = { hideOperationColumn: true, hidePagination: true };
/**
 * Builds an amount row of fixed width: paid('chargeAmount', '付款金额', 'Amount') gives an
 * InputNumberWidget 160 wide. The width comes after the spread of amount and so wins over a width
 * set there.
 */
const paid = (name: string, chinese: string, english: string): FieldRow => [
  name,
  chinese,
  english,
  'InputNumberWidget',
  { ...amount, width: 160, ...apart },
];
/**
 * The custName inside paymentList is a column of that inner list, the name of who is paid, and is
 * separate from the customer's custName that comes in with PAYOUTS.
 */
const BASIC: FieldRow[] = [
  ...PAYOUTS,
  ['annualInterestRate', '年利率（%）', 'Interest rate (%)', 'InputNumberWidget', amount],
  ['textRating', '客户评级', 'Rating', 'DisplayWidget'],
  innerList(
    'paymentList',
    '收款方',
    'Paid to',
    [['custName', '名称', 'Name', 'InputWidget', apart], paid('chargeAmount', '付款金额', 'Amount')],
    shown,
    whole,
  ),
  innerList(
    'guaranteeList',
    '担保合同',
    'Contracts',
    [
      ['traderDisplay', '担保人', 'Guarantor', 'InputWidget', { width: 320, ...apart }],
      ['contractType', '担保方式', 'Kind', 'SelectParamWidget', { paramCode: 'contractKind', width: 120, ...apart }],
      ['accessoryCode', '合同编号', 'Contract no.', 'InputWidget', { width: 140, ...apart }],
      paid('guaranteeAmount', '担保金额', 'Secures'),
    ],
    shown,
    whole,
  ),
];

/**
 * Counterpart of paid for plain text, with the width as a parameter because terms and dates need
 * different room, from 90 to 130 here.
 */
const text = (name: string, chinese: string, english: string, width: number): FieldRow => [
  name,
  chinese,
  english,
  'InputWidget',
  { width, ...apart },
];
/**
 * Two blocks of given rows follow the report date. In the second, late takes the name of the field
 * that counts the days, then the rows that depend on it, and its result is spread because it is a
 * list of rows.
 */
const PORTFOLIO: FieldRow[] = [
  ['reportingDate', '报告日期', 'Report date', 'DateWidget'],
  givenRows('portfolioLists', '余额', 'Balance', [
    paid('loanAmount', '放款金额', 'Paid out'),
    paid('remainingPrincipal', '剩余本金', 'Principal left'),
    paid('accruedInterest', '应计利息', 'Accrued interest'),
    paid('unfunded', '未放款金额', 'Not paid out yet'),
    text('endDate', '到期日', 'Ends on', 130),
  ]),
  givenRows('overdueReport', '逾期报告', 'Late payments', [
    text('term', '期次', 'Term', 90),
    text('planCollectDate', '计划收款日', 'Due', 120),
    paid('planCollectAmount', '计划收款金额', 'Amount due'),
    text('thisCollectDate', '收款日期', 'Collected on', 120),
    paid('thisCollectAmount', '收款金额', 'Collected'),
    ...late(
      'overdueDays',
      paid('overduePayment', '逾期未还金额', 'Still open'),
      ['overdueDays', '逾期天数', 'Days late', 'InputNumberWidget', { precision: 0, width: 100, ...apart }],
      [
        'longesOverdueBucket',
        '逾期区间',
        'Range',
        'SelectParamWidget',
        { paramCode: 'overdueRange', width: 120, ...apart },
      ],
    ),
  ]),
];

/**
 * The name is written twice in a row, once as the field and once for at, and the two must stay
 * equal. The documents column gets no width.
 */
const PROJECTS: FieldRow[] = [
  ['projectNo', '项目编号', 'Project no.', 'InputWidget', at('projectNo', 110)],
  ['projectName', '项目名称', 'Project', 'InputWidget', at('projectName', 280)],
  ['custName', '客户名称', 'Customer', 'InputWidget', at('custName', 260)],
  ['documents', '资料清单', 'Documents', 'InputWidget', at('documents')],
];

/**
 * The list reads contract_loan_info_res, while the three forms are bound to contract_loan_info.
 * The project list has no search fields or buttons, so what it fetches is set by its command
 * alone, a JSON text whose value refers to the custIds handed in as props.
 */
export const examples = [
  template(
    'activationQuery',
    ['放款信息', 'Payouts'],
    'contract_loan_info_res',
    list(PAYOUTS, { search: ['custName', 'contractCode', 'loanNum'] }),
    contract,
  ),
  template('activationBasicInfo', ['放款信息', 'Payouts'], 'contract_loan_info', form(BASIC), contract),
  template(
    'amortisationPlanQuery',
    ['还款计划', 'Repayment plan'],
    'contract_loan_info',
    form([['plan', '还款计划', 'Repayment plan', 'AmortisationPlanWidget', { colspan: 12 }]]),
    contract,
  ),
  template('portfolio', ['资产组合', 'Portfolio'], 'contract_loan_info', form(PORTFOLIO, []), contract),
  template(
    'afterRentProjectListWithDocumentList',
    ['项目资料', 'Project documents'],
    'project_basic_info',
    list(PROJECTS, {
      search: [],
      searchButtons: [],
      command: JSON.stringify({ of: '$$:props.custIds' }),
    }),
    contract,
  ),
];
