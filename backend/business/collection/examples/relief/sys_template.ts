/** Late charges of which customers are let off. */
import {
  amount,
  apart,
  at,
  count,
  type FieldRow,
  form,
  givenRows,
  late,
  list,
  money,
  RESET,
  SAVE,
  SEARCH,
  START,
  shown,
  template,
  wide,
} from '@backend/exampleData/templates';

/**
 * Contracts carry their project as a nested record, so its fields are reached by a longer path.
 */
const ofProject = (name: string, width: number) => at(`project.content.formData.${name}`, width);

/**
 * `overdueAmount` stands for late charges here and in `LOANS`, not for late rents as in the lists
 * of overdue customers.
 */
const CONTRACTS: FieldRow[] = [
  [
    'custName',
    '客户名称',
    'Customer',
    'InputWidget',
    { isDefaultSearchLabel: true, ...at('customer.content.formData.custName') },
  ],
  shown('contractCode', '合同编号', 'Contract no.', 130),
  ['projectNo', '项目编号', 'Project no.', 'InputWidget', ofProject('projectNo', 110)],
  ['projectName', '项目名称', 'Project', 'InputWidget', ofProject('projectName', 260)],
  money('overdueAmount', '未收违约金', 'Charges open'),
];

/**
 * Unlike in `CONTRACTS`, the customer's name is read from the loan's own fields and not through a
 * nested customer.
 */
const LOANS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  shown('contractCode', '合同编号', 'Contract no.', 130),
  shown('loanNum', '借据编号', 'Loan no.', 130),
  money('overdueAmount', '未收违约金', 'Charges open'),
];

/**
 * The last two columns are the ones that the template `waiveDetail` totals. Their names are
 * repeated there in `totalUpFields`, so a renamed column has to be changed in both places,
 * `upaidOverdueInterest` with its spelling as it is.
 */
const CHARGES: FieldRow[] = [
  shown('contractCode', '合同编号', 'Contract no.', 130),
  count('term', '期次', 'Term', 70),
  shown('planCollectDate', '计划收款日', 'Due'),
  money('planCollectAmount', '计划收款金额', 'Amount due'),
  ...late(
    'overdueDays',
    money('overduePayment', '逾期未还金额', 'Still open'),
    count('overdueDays', '逾期天数', 'Days late'),
  ),
  money('planOverdueInterest', '应收逾期利息', 'Late charge'),
  money('upaidOverdueInterest', '未收逾期利息', 'Charge open'),
];

/**
 * Shared by the columns of `SHARES` that nobody may type into.
 */
const fixed = { disabled: true, ...apart };
/**
 * One row for each late rent. Everything is locked except `applyWaiveAmountItem`, which can be
 * edited right in the list, so that a total can be spread over the rents by hand as well.
 */
const SHARES: FieldRow[] = [
  ['term', '期次', 'Term', 'InputNumberWidget', { ...fixed, precision: 0, width: 80 }],
  ['planCollectDate', '计划收款日', 'Due', 'DateWidget', { ...fixed, width: 120 }],
  ...late('overdueDays', [
    'overdueDays',
    '逾期天数',
    'Days late',
    'InputNumberWidget',
    { ...fixed, precision: 0, width: 100 },
  ]),
  ['planReceInst', '未收违约金', 'Charges open', 'InputNumberWidget', { ...fixed, ...amount, width: 150 }],
  [
    'applyWaiveAmountItem',
    '申请减免金额',
    'To be waived',
    'InputNumberWidget',
    { ...amount, ...apart, editableInList: true, width: 170 },
  ],
];
/**
 * The form serves loans and contracts alike: `loanNum` appears only when the application holds
 * one. The amount asked for must be at least 0.01, and changing it calls `allocateWaiveAmount`,
 * which is pointed at the rows of `waiveDetailList`. That target has to stay the name of the
 * `givenRows` field at the end, and the rows in turn need the fields of `SHARES`.
 */
const RELIEF: FieldRow[] = [
  ['contractCode', '合同编号', 'Contract no.', 'InputWidget', { disabled: true }],
  ['loanNum', '借据编号', 'Loan no.', 'InputWidget', { disabled: true, showExpression: 'rootFormData.loanNum' }],
  ['applyDate', '申请日期', 'Asked for on', 'DateWidget', { disabled: true }],
  ['overdueAmount', '未收违约金', 'Charges open', 'InputNumberWidget', { ...amount, disabled: true }],
  [
    'applyWaiveAmount',
    '申请减免金额',
    'To be waived',
    'InputNumberWidget',
    {
      ...{ must: true, rules: [{ min: 0.01 }], ...amount },
      linkCalc: [{ function: 'allocateWaiveAmount', target: 'waiveDetailList' }],
    },
  ],
  ['reason', '减免原因', 'Reason', 'TextAreaWidget', { must: true, ...wide }],
  givenRows('waiveDetailList', '减免明细', 'The late rents', SHARES),
];
/**
 * Offered both on the application form and above the list of single charges.
 */
const STATEMENT = { btnName: '对账单', enName: 'Statement of account', onClick: 'openStatement' };

/**
 * Gives three expressions, the first being '$$:props.refData.custId'. They are sent as one list in
 * the command of `waiveDetail`, so their order is part of what the query receives.
 */
const OF = ['custId', 'contractId', 'createdTime'].map((name) => `$$:props.refData.${name}`);

/**
 * The first two templates are lists with a start button, from which a contract or a loan is
 * picked. `lateLoans` is also named as `queryCode` in flow_data_config.ts, so its name cannot
 * change alone. `waiveApplication` is the form to fill in, with four of its fields named as facts,
 * and `waiveDetail` lists the charges behind it without any search. The commands are stored as
 * JSON text with the '$$:' expressions still inside, to be filled from the page's `refData`.
 */
export const examples = [
  template(
    'deductionInitiate',
    ['违约金减免', 'Relief of late charges'],
    'contract_main_info_res',
    list(CONTRACTS, { search: ['custName', 'contractCode'], searchButtons: [START, SEARCH, RESET] }),
    { serviceName: 'contract', category: 'payment' },
  ),
  template(
    'lateLoans',
    ['逾期费减免', 'Waiver of late charges'],
    'contract_loan_info_res',
    list(LOANS, {
      search: ['custName', 'contractCode'],
      searchButtons: [START, SEARCH, RESET],
      command: JSON.stringify({ of: '$$:props.refData.custId' }),
    }),
    { serviceName: 'contract', category: 'payment' },
  ),
  template(
    'waiveApplication',
    ['减免申请', 'Waiver application'],
    'lpc_waive_info',
    {
      ...form(RELIEF, [STATEMENT, SAVE]),
      uiSchema: { facts: ['contractCode', 'loanNum', 'overdueAmount', 'applyWaiveAmount'] },
    },
    { serviceName: 'contract', category: 'payment' },
  ),
  template(
    'waiveDetail',
    ['违约金明细', 'Late charges'],
    'account_receivable',
    list(CHARGES, {
      search: [],
      searchButtons: [],
      buttons: [STATEMENT],
      command: JSON.stringify({ of: OF }),
      totalUpFields: ['planOverdueInterest', 'upaidOverdueInterest'],
    }),
    'payment',
  ),
];
