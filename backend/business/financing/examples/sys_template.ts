/** Whom the firm borrows from, its contracts with them, what it draws and pays back, and lists of all that. */
import {
  amount,
  apart,
  at,
  type FieldRow,
  form,
  innerList,
  list,
  RESET,
  relation,
  SAVE,
  SEARCH,
  START,
  sublist,
  template,
} from '@backend/exampleData/templates';
import { type Title, text } from '@backend/server/texts';
import type { ButtonRecord, DocumentSchema } from '@/admin/templates/types';
import { SUBJECTS } from '@/business/financing/capitalPosition';

/**
 * Handed to template as its last argument. A few templates below pass only the category, and the
 * table of the capital position replaces the service name.
 */
const financing = { serviceName: 'financing', category: 'payment' };
/**
 * The least amount is 0.01, so a zero is refused. Where a caller adds rules of its own, they
 * replace these, and the minimum has to be repeated, as the financing amount of a contract does.
 */
const positive = { must: true, ...amount, rules: [{ min: 0.01 }] };
/**
 * Four decimals, and zero is allowed, since a loan may bear no interest.
 */
const rate = { must: true, precision: 4, rules: [{ min: 0 }] };
/**
 * For values that people read but do not type. It has to be spread after options that might enable
 * the field.
 */
const shown = { disabled: true };
/**
 * For long texts that take up a wide part of the form.
 */
const wide = { colspan: 12, maxLength: 500 };
/**
 * The extra options are spread last, so a caller can override the usual ones for amounts: the
 * weighted rate below sets four decimals in this way.
 */
const money = (name: string, chinese: string, english: string, more: object = {}): FieldRow => [
  name,
  chinese,
  english,
  'InputNumberWidget',
  { ...amount, ...more },
];

/**
 * The module codes must be those in _serials.ts, which states how many numbers the examples have
 * already taken. The pattern asks for four digits, as in RZ0001.
 */
const counterOf = (moduleCode: string) => `/api/param/serialNumber?moduleCode=${moduleCode}&pattern=0000`;
/**
 * Names the fields to be shown as facts about a record. The uiSchema is replaced as a whole, so
 * one that the schema already had would be lost.
 */
const about = (schema: DocumentSchema, ...facts: string[]): DocumentSchema => ({ ...schema, uiSchema: { facts } });

/**
 * Needs an id, because a form that was not yet saved has no versions to open.
 */
const VERSIONS: ButtonRecord = {
  btnName: '历史版本',
  enName: 'Versions',
  onClick: 'openVersions',
  showExpression: 'state.id',
};
/** Those who may bring a record into force also open it for changes. */
const IN_FORCE: ButtonRecord[] = [
  {
    btnName: '新建版本',
    enName: 'New version',
    onClick: 'newVersion',
    showExpression: "props.mayRelease && props.readonlyPage && state.auditFormData.status == 'RELEASE'",
  },
  {
    btnName: '发布',
    enName: 'Release',
    onClick: 'onRelease',
    showExpression: 'props.mayRelease && !props.readonlyPage && state.id',
  },
];

/** What a choice brings along: people read the names beside it. */
const hidden = (name: string, chinese: string, english: string, type = 'string'): FieldRow => [
  name,
  chinese,
  english,
  'InputWidget',
  { showExpression: 'false' },
  { type: type as 'string' },
];

// ---------------------------------------------------------------- lenders

const KIND = { paramCode: 'financingCustType' };
/**
 * Shared by the form of a lender, its lists and its relation, so that they carry the same title.
 */
const LENDERS: Title = ['融资客户', 'Lenders'];
/**
 * One row per field: its name, the Chinese and English labels, the widget and the options. The
 * list columns are picked from the same rows, which is why widths stand here too. The customer
 * number is disabled because it is filled in when the record is created. The credit line may be
 * zero, while the amount of a contract may not.
 */
const LENDER: FieldRow[] = [
  ['custName', '客户名称', 'Lender', 'InputWidget', { must: true, maxLength: 80, isDefaultSearchLabel: true }],
  ['custEnName', '英文名称', 'English name', 'InputWidget', { maxLength: 120 }],
  ['custCode', '客户编号', 'Lender no.', 'InputWidget', { ...shown, width: 110, ...apart }],
  ['custBusiType', '资方类型', 'Kind', 'SelectParamWidget', { must: true, ...KIND, width: 130, ...apart }],
  [
    'creditCode',
    '统一社会信用代码',
    'Credit code',
    'InputWidget',
    { must: true, maxLength: 18, rules: [{ validator: 'creditCode' }], width: 200, ...apart },
  ],
  money('creditAmount', '授信额度', 'Credit line', { rules: [{ min: 0 }], width: 150, ...apart }),
  [
    'primaryMG',
    '主管经理',
    'Primary manager',
    'RbacUserSelectWidget',
    { must: true, defaultValue: 'currentUser', width: 110, ...apart },
  ],
  ['openingBank', '开户行', 'Bank', 'InputWidget', { maxLength: 80 }],
  ['bankAccountNo', '银行账号', 'Account no.', 'InputWidget', { maxLength: 40 }],
  ['contactName', '联系人', 'Contact', 'InputWidget', { maxLength: 40 }],
  [
    'contactPhone',
    '联系电话',
    'Telephone',
    'InputWidget',
    { must: true, maxLength: 40, rules: [{ validator: 'checkContactNumber' }] },
  ],
  ['remark', '备注', 'Remark', 'TextAreaWidget', wide],
];
/**
 * Filtering keeps the order of the form, whatever the order of the names given here; of, further
 * down, goes by the names instead.
 */
const LENDER_COLUMNS = LENDER.filter(([name]) =>
  ['custName', 'custCode', 'custBusiType', 'creditAmount', 'primaryMG'].includes(name),
);

/**
 * The buttons differ from IN_FORCE: a new version depends on props.isOwn instead of
 * props.mayRelease, and releasing needs no such right in its expression, only an editable form
 * with an id. On creation the number is put together as RZ and the serial, so the serial 3 becomes
 * RZ0003.
 */
const lender: DocumentSchema = {
  ...about(form(LENDER), 'custCode', 'custBusiType', 'creditAmount'),
  buttons: [
    VERSIONS,
    {
      btnName: '新建版本',
      enName: 'New version',
      onClick: 'newVersion',
      showExpression: "props.isOwn && props.readonlyPage && state.auditFormData.status == 'RELEASE'",
    },
    { btnName: '发布', enName: 'Release', onClick: 'release', showExpression: '!props.readonlyPage && state.id' },
    SAVE,
  ],
  beforeCreate: [
    {
      function: 'generateFinancingCustNo',
      params: { fieldName: 'custCode', template: "'RZ'+serial", url: counterOf('financingCustomer') },
    },
  ],
};

// ---------------------------------------------------------------- contracts

const METHOD = { must: true, paramCode: 'financingAlgTemplate' };
/**
 * Codes 6 and 8 are equal principal and interest by period, which need a length for their terms.
 * It is enough that the contract or its withdrawals use one of them, so both fields are tested.
 */
const isByMonths = "['6','8'].includes(rootFormData.algTemplate) || ['6','8'].includes(rootFormData.principalPayWay)";
/**
 * Also the title of the relation that lists the withdrawals under a contract.
 */
const CONTRACTS: Title = ['融资合同', 'Financing contracts'];
/**
 * Choosing a lender copies its names and ids through mapValues. The id goes into a hidden field,
 * and the capital position later finds the lender by it, so the mapping must stay complete. The
 * choice is locked when the context says that the lender is given. The end must lie strictly after
 * the beginning, and the months per term must divide the duration: twelve months can be split by
 * 3, but not by 5. The repayment plan is a hidden array.
 */
const CONTRACT: FieldRow[] = [
  [
    'financingCustName',
    '资方',
    'Lender',
    'SelectSchemaWidget',
    {
      must: true,
      code: 'financingStartCustomers',
      serviceName: 'financing',
      disabled: '$:context.refData.isLenderGiven',
      mapValues: {
        financingCustName: 'custName',
        financingCustEnName: 'custEnName',
        financingCustId: 'uniqueId',
        financingCustCommitId: 'commitId',
      },
      isDefaultSearchLabel: true,
    },
  ],
  ['contractCode', '合同编号', 'Contract no.', 'InputWidget', { ...shown, width: 130, ...apart }],
  [
    'paperContractCode',
    '融资合同编号',
    'No. on paper',
    'InputWidget',
    { must: true, maxLength: 40, rules: [{ validator: 'paperContractCode' }], width: 150, ...apart },
  ],
  money('financingAmount', '融资金额', 'Amount', {
    ...positive,
    rules: [{ min: 0.01 }, { validator: 'financingContractAmountValidator' }],
    width: 150,
    ...apart,
  }),
  money('creditAvailableAmount', '剩余可用额', 'Credit left', shown),
  ['annualInterestRate', '年利率（%）', 'Rate (%)', 'InputNumberWidget', { ...rate, width: 110, ...apart }],
  [
    'yearCountDays',
    '计息天数/年',
    'Days per year',
    'SelectWidget',
    { must: true, defaultValue: 360 },
    { type: 'number', enum: [360, 365], enumNames: ['360', '365'] },
  ],
  ['startDate', '起始日', 'From', 'DateWidget', { must: true, width: 120, ...apart }],
  [
    'dueDate',
    '到期日',
    'Until',
    'DateWidget',
    {
      must: true,
      rules: [
        {
          validator: 'financingContractDateValidator',
          operator: '>',
          compareTo: 'startDate',
          message: text(['到期日应晚于起始日', 'The contract must end after it begins']),
        },
      ],
      width: 120,
      ...apart,
    },
  ],
  ['algTemplate', '还本方式', 'Repayment', 'SelectParamWidget', METHOD],
  ['principalPayWay', '提款还本方式', 'Repayment of withdrawals', 'SelectParamWidget', METHOD],
  [
    'interestPeriod',
    '还款间隔（月）',
    'Months per term',
    'InputNumberWidget',
    {
      must: true,
      precision: 0,
      showExpression: isByMonths,
      rules: [
        { min: 1 },
        {
          validator: 'financingJudgeDivisible',
          startField: 'startDate',
          endField: 'dueDate',
          message: text(['合同期限应是还款间隔的整倍数', 'The contract must last a whole number of these periods']),
        },
      ],
    },
  ],
  ['remark', '备注', 'Remark', 'TextAreaWidget', wide],
  hidden('financingCustId', '资方标识', 'Id of the lender'),
  hidden('agreedRepayMent', '还本计划', 'Repayment of principal', 'array'),
];
/** Fields as columns: what a form only shows is searched for like any text. */
const of = (rows: readonly FieldRow[], ...names: string[]): FieldRow[] =>
  names
    .flatMap((name) => rows.filter(([column]) => column === name))
    .map(([name, chinese, english, widget, ...more]) => {
      // Dates, amounts and choices keep their widgets; the options and the type after them are
      // passed on untouched.
      return [name, chinese, english, widget === 'DisplayWidget' ? 'InputWidget' : widget, ...more];
    });
/**
 * The columns come in the order of these names, and a name without a row in the form yields no
 * column, without an error.
 */
const CONTRACT_COLUMNS = of(
  CONTRACT,
  ...['financingCustName', 'contractCode', 'paperContractCode', 'financingAmount', 'annualInterestRate'],
  ...['startDate', 'dueDate'],
);

/**
 * A contract opens for changes and is released through IN_FORCE, so both depend on
 * props.mayRelease. The code is made of RZHT, the year and a serial; the examples in
 * parts/borrowing.ts are written in the same way, with three digits at the end.
 */
const contract: DocumentSchema = {
  ...about(form(CONTRACT), 'contractCode', 'financingAmount', 'annualInterestRate', 'dueDate'),
  buttons: [...IN_FORCE, SAVE],
  beforeCreate: [
    {
      function: 'financingContractCode',
      params: { fieldName: 'contractCode', template: "'RZHT'+year+serial" },
    },
  ],
};

// ---------------------------------------------------------------- withdrawals

const WITHDRAWALS: Title = ['融资提款', 'Withdrawals'];
/**
 * Ties each code to a look: 1 is waiting, 2 is running and 3 is good. The keys are the codes of
 * withdrawalStatus in pm_param.ts, so a new state needs an entry in both places.
 */
const STATUS = { paramCode: 'withdrawalStatus', isState: { 1: 'waiting', 2: 'running', 3: 'good' } } as const;
/**
 * The lender, the remaining amount, the end of the contract and the repayment method are shown but
 * not typed. The state begins as 1, not yet repaid. The list of repayments of principal is hidden
 * for the methods 6 and 8, the same codes for which the contract asks for the months per term;
 * with the others, people enter days and amounts. The hidden contract id is what the relation of a
 * contract finds its withdrawals by.
 */
const WITHDRAWAL: FieldRow[] = [
  ['financingCustName', '资方', 'Lender', 'DisplayWidget', { isDefaultSearchLabel: true }],
  ['withdrawalCode', '提款编号', 'Withdrawal no.', 'InputWidget', { ...shown, width: 130, ...apart }],
  money('finanContractRemainAmount', '提款前可用余额', 'Left before this', shown),
  // The plan goes by it.
  ['dueDate', '合同到期日', 'Contract ends on', 'DateWidget', shown],
  money('withdrawalAmount', '提款金额', 'Amount', { ...positive, width: 150, ...apart }),
  ['withdrawalDate', '提款日', 'Drawn on', 'DateWidget', { must: true, width: 120, ...apart }],
  [
    'withdrawalEndDate',
    '提款到期日',
    'Due',
    'DateWidget',
    {
      must: true,
      rules: [
        {
          validator: 'financingContractDateValidator',
          operator: '>',
          compareTo: 'withdrawalDate',
          message: text(['到期日应晚于提款日', 'It must fall due after it is drawn']),
        },
      ],
      width: 120,
      ...apart,
    },
  ],
  ['algTemplate', '还本方式', 'Repayment', 'SelectParamWidget', { ...METHOD, ...shown, width: 170, ...apart }],
  [
    'withdrawalStatus',
    '提款状态',
    'State',
    'SelectParamWidget',
    { ...STATUS, ...shown, defaultValue: '1', width: 110, ...apart },
  ],
  innerList(
    'principalPayPlan',
    '还本计划',
    'Repayment of principal',
    [
      ['planDate', '还本日期', 'Due', 'DateWidget', { must: true, editableInList: true, width: 180, ...apart }],
      money('planAmount', '还本金额', 'Principal', { ...positive, editableInList: true, width: 180, ...apart }),
    ],
    { showExpression: "!['6','8'].includes(formData.algTemplate)" },
    { hidePagination: true },
  ),
  ['remark', '备注', 'Remark', 'TextAreaWidget', wide],
  hidden('contractId', '融资合同标识', 'Id of the contract'),
];
/**
 * The order matters beyond looks: the query list inserts the paper number after the second column,
 * and the history under a contract drops the first, the lender, which is the same for all its
 * rows.
 */
const WITHDRAWAL_COLUMNS = of(
  WITHDRAWAL,
  ...['financingCustName', 'withdrawalCode', 'withdrawalAmount', 'withdrawalDate', 'withdrawalEndDate'],
  'withdrawalStatus',
);
/**
 * Read through the contract that is joined to the row, because a withdrawal has no field for this
 * number. It must therefore stay out of the withdrawal form.
 */
const ON_PAPER: FieldRow = [
  'paperContractCode',
  '融资合同编号',
  'Contract',
  'InputWidget',
  at('contract.content.formData.paperContractCode', 150),
];

/**
 * The number is TK and a serial of four digits. The examples write TK0 and three digits, which
 * comes to the same form: TK0001, TK0002, TK0003.
 */
const withdrawal: DocumentSchema = {
  ...about(form(WITHDRAWAL), 'withdrawalCode', 'withdrawalAmount', 'withdrawalEndDate'),
  buttons: [...IN_FORCE, SAVE],
  beforeCreate: [
    {
      function: 'generateWithTemplate',
      params: { fieldName: 'withdrawalCode', template: "'TK'+serial", url: counterOf('financingWithdrawal') },
    },
  ],
};

// ---------------------------------------------------------------- repayments

const STATE = { paramCode: 'financingRepaymentState', isState: { 0: 'waiting', 1: 'good', 2: 'running' } } as const;
/**
 * A row here is one period of a withdrawal, not a stored record. The planned values and the state
 * lie on the row itself, while the withdrawal number is read from the content of the withdrawal.
 * As several rows can share a withdrawal, the list identifies them by periodId.
 */
const PERIODS: FieldRow[] = [
  ['financingCustName', '资方', 'Lender', 'InputWidget', { isDefaultSearchLabel: true, ...at('financingCustName') }],
  ['withdrawalCode', '提款编号', 'Withdrawal no.', 'InputWidget', at('content.formData.withdrawalCode', 130)],
  ['planPayDate', '计划还款日', 'Due', 'DateWidget', at('planPayDate', 120)],
  money('planPayPrincipal', '计划还本金额', 'Principal', at('planPayPrincipal', 150)),
  money('planPayInterest', '计划付息金额', 'Interest', at('planPayInterest', 150)),
  money('planPayAmount', '计划还款金额', 'In all', at('planPayAmount', 150)),
  ['repaymentState', '还款状态', 'State', 'SelectParamWidget', { ...STATE, ...at('repaymentState', 110) }],
];

/**
 * Planned amounts stay locked, so that they can be compared with those really paid.
 */
const planned = (name: string, chinese: string, english: string) => money(name, chinese, english, shown);
/**
 * Sets the planned figures beside the real ones. Principal and interest paid may each be zero,
 * since a payment can cover just one of them, but an entry among the payments must be at least
 * 0.01. At least the date and amount are asked for there; the voucher number is optional. In the
 * repayment plan nothing but the early date can be changed, and rows are neither added nor
 * removed.
 */
const REPAYMENT: FieldRow[] = [
  ['financingCustName', '资方', 'Lender', 'DisplayWidget'],
  ['withdrawalCode', '提款编号', 'Withdrawal no.', 'DisplayWidget'],
  ['repaymentType', '还款类型', 'Kind', 'SelectParamWidget', { paramCode: 'financingRepaymentType', disabled: true }],
  ['planPayDate', '计划还款日', 'Due', 'DateWidget', shown],
  planned('planPayPrincipal', '计划还本金额', 'Planned principal'),
  planned('planPayInterest', '计划付息金额', 'Planned interest'),
  money('realPayPrincipal', '实际还本金额', 'Principal paid', { must: true, rules: [{ min: 0 }] }),
  money('realPayInterest', '实际付息金额', 'Interest paid', { must: true, rules: [{ min: 0 }] }),
  innerList(
    'realRepayment',
    '付款明细',
    'Payments',
    [
      ['realPayDate', '付款日期', 'Paid on', 'DateWidget', { must: true, editableInList: true, width: 180, ...apart }],
      money('realPayAmount', '付款金额', 'Amount', { ...positive, editableInList: true, width: 180, ...apart }),
      [
        'voucherNo',
        '凭证号',
        'Voucher no.',
        'InputWidget',
        { editableInList: true, maxLength: 40, width: 200, ...apart },
      ],
    ],
    { must: true },
    { hidePagination: true },
  ),
  innerList(
    'rentList',
    '还款计划',
    'Repayment plan',
    [
      ['term', '期次', 'Term', 'DisplayWidget', { ...shown, editableInList: false, width: 90, ...apart }],
      ['payDate', '支付日', 'Due', 'DateWidget', { ...shown, editableInList: false, width: 130, ...apart }],
      money('currentRent', '本息合计', 'In all', { ...shown, editableInList: false, width: 150, ...apart }),
      ['advPayDate', '提前还款日', 'Paid early on', 'DateWidget', { editableInList: true, width: 180, ...apart }],
    ],
    { noAddButton: true, noRemoveButton: true },
    { hidePagination: true },
  ),
  ['adjustDate', '调整日期', 'Adjusted on', 'DateWidget'],
  ['remark', '备注', 'Remark', 'TextAreaWidget', wide],
  hidden('withdrawalId', '提款标识', 'Id of the withdrawal'),
];

/**
 * Evaluated for every row of the schedule. A row with term 0, or without a term, fails the test
 * and stays locked; the rows from term 1 on can be edited.
 */
const IS_PERIOD = '$row.content.formData.term > 0';
/**
 * Takes an expression when it depends on the row whether a cell can be edited, or false for a
 * column that is locked throughout.
 */
const cell = (name: string, chinese: string, english: string, editableInList: string | false): FieldRow =>
  money(name, chinese, english, { editableInList, rules: [{ min: 0 }], width: 150, ...apart });
/**
 * Only the date, principal and interest of a period can be changed. The total and the principal
 * left are locked, because they follow from the others. The amount and the two dates above the
 * list are there to read the schedule against.
 */
const ADJUSTMENT: FieldRow[] = [
  money('financingAmount', '融资金额', 'Amount', shown),
  ['startDate', '起始日', 'From', 'DateWidget', shown],
  ['dueDate', '到期日', 'Until', 'DateWidget', shown],
  innerList(
    'rentList',
    '还本付息表',
    'Repayment schedule',
    [
      ['label', '期次', 'Term', 'DisplayWidget', { width: 90, editableInList: false, ...apart }],
      ['payDate', '支付日', 'Due', 'DateWidget', { editableInList: IS_PERIOD, width: 150, ...apart }],
      cell('principal', '本金', 'Principal', IS_PERIOD),
      cell('interest', '利息', 'Interest', IS_PERIOD),
      cell('currentRent', '本息合计', 'In all', false),
      cell('remainingPrincipal', '剩余本金', 'Principal left', false),
    ],
    {},
    { hidePagination: true, hideOperationColumn: true },
  ),
];

// ---------------------------------------------------------------- transfers, templates, codes

const TRANSFER: FieldRow[] = [
  ['applyPeople', '申请人', 'Applicant', 'DisplayWidget', { isDefaultSearchLabel: true }],
  ['applyDept', '申请部门', 'Department', 'DisplayWidget', { width: 140, ...apart }],
  ['payerAccount', '划出账户', 'From account', 'InputWidget', { must: true, maxLength: 60, width: 200, ...apart }],
  ['payeeAccount', '划入账户', 'To account', 'InputWidget', { must: true, maxLength: 60, width: 200, ...apart }],
  money('transferAmount', '划转金额', 'Amount', { ...positive, width: 150, ...apart }),
  ['transferDate', '划转日期', 'Transferred on', 'DateWidget', { must: true, width: 120, ...apart }],
  ['purpose', '资金用途', 'Purpose', 'TextAreaWidget', { must: true, ...wide }],
];

/**
 * The same rows serve as the form and as the columns of its list, so a field added here appears in
 * both. The days per year are a free whole number here, whereas a contract offers just 360 and
 * 365.
 */
const ALGORITHM: FieldRow[] = [
  ['templateName', '模板名称', 'Template', 'InputWidget', { must: true, maxLength: 60, isDefaultSearchLabel: true }],
  ['algTemplate', '还本方式', 'Repayment', 'SelectParamWidget', { ...METHOD, width: 220, ...apart }],
  [
    'yearCountDays',
    '计息天数/年',
    'Days per year',
    'InputNumberWidget',
    { must: true, precision: 0, width: 130, ...apart },
  ],
  ['remark', '说明', 'Note', 'TextAreaWidget', { ...wide, width: 320, ...apart }],
];

/**
 * The code is kept as text and must be twelve digits from start to end: 313302099014 passes, while
 * eleven digits or an added space do not. The backslash is doubled because the pattern is written
 * inside a string.
 */
const BANK_CODE: FieldRow[] = [
  ['bankName', '银行名称', 'Bank', 'InputWidget', { must: true, maxLength: 100, isDefaultSearchLabel: true }],
  [
    'unionCode',
    '联行号',
    'Bank code',
    'InputWidget',
    {
      must: true,
      rules: [{ pattern: '^\\d{12}$', message: text(['联行号应为12位数字', 'The code has twelve digits']) }],
      width: 150,
      ...apart,
    },
  ],
  ['city', '所在城市', 'City', 'InputWidget', { maxLength: 40, width: 140, ...apart }],
];

/**
 * One row for a lender and a month. The values lie directly on the row and not under
 * content.formData, so at is given the bare names.
 */
const BALANCES: FieldRow[] = [
  ['custName', '资方', 'Lender', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  ['month', '月份', 'Month', 'InputWidget', at('month', 110)],
  money('drawn', '本月提款', 'Drawn', at('drawn', 150)),
  money('repaid', '本月还本', 'Repaid', at('repaid', 150)),
  money('interest', '本月付息', 'Interest', at('interest', 150)),
  money('balance', '月末余额', 'Balance', at('balance', 150)),
];
/**
 * One row for a lender, with its share of the borrowing. Rate and days set their own precision
 * after the usual options, since a rate needs four decimals and days are whole. The list names the
 * four figures under totalUpFields, so a renamed column has to be renamed there as well.
 */
const WEIGHTED: FieldRow[] = [
  ['custName', '资方', 'Lender', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  money('balance', '融资余额', 'Balance', at('balance', 160)),
  money('share', '占比（%）', 'Share (%)', at('share', 120)),
  money('rate', '加权利率（%）', 'Weighted rate (%)', { ...at('rate', 150), precision: 4 }),
  ['days', '加权剩余天数', 'Weighted days left', 'InputNumberWidget', { ...at('days', 150), precision: 0 }],
];

// ---------------------------------------------------------------- capital position

const ENGLISH: Readonly<Record<string, string>> = {
  期初头寸: 'Opening position',
  押金及手续费: 'Deposits and fees',
  放款金额: 'Paid out',
  应收租金: 'Rents due',
  归还拆入资金: 'Interbank borrowing repaid',
  '其中:本金': 'of which principal',
  同业拆出: 'Interbank lending',
  '其中:利息': 'of which interest',
  归还借款: 'Borrowing repaid',
  同业拆入: 'Interbank borrowing',
  支付利息: 'Interest paid',
  收回拆出资金: 'Interbank lending paid back',
  融资费用: 'Costs of financing',
  金融机构借款: 'Borrowed from institutions',
  其他: 'Other',
  合计: 'Total',
  期末头寸: 'Closing position',
};
/**
 * Side 0 holds the sources and side 1 the uses. Rows with nothing on one side have an empty text
 * there, which is filtered out, and the set keeps a subject that occurs twice from being offered
 * twice.
 */
const subjectsOf = (side: 0 | 1) => [...new Set(SUBJECTS.map((row) => row[side]).filter(Boolean))];
/**
 * A locked select, used to show the subject in the reader's language while the record keeps the
 * Chinese name. A subject missing from ENGLISH gets an empty English name, so a new one in
 * SUBJECTS needs an entry there.
 */
const subject = (name: string, chinese: string, english: string, side: 0 | 1): FieldRow => [
  name,
  chinese,
  english,
  'SelectWidget',
  { ...shown, editableInList: false, width: 180, ...apart },
  { enum: subjectsOf(side), enumNames: subjectsOf(side).map((name) => text([name, ENGLISH[name] ?? ''])) },
];
/**
 * The right to edit is an expression and not a plain yes or no, because computed and typed amounts
 * stand in the same column.
 */
const typed = (name: string, chinese: string, english: string, editableInList: string): FieldRow =>
  money(name, chinese, english, { editableInList, width: 200, ...apart });
/** Rents, totals and the closing position are computed. */
const IS_SOURCE = "$!['应收租金','合计','期末头寸'].includes(row.content.formData.sourceSubject)";
/**
 * An empty subject means that the row has a source but no use, so there is nothing to enter an
 * amount for; the total is computed.
 */
const IS_USE = "$!['','合计'].includes(row.content.formData.useSubject)";
/**
 * The field names are those of the rows that positionOf fills, so the computed table fits the form
 * as it is. The rows are fixed by the subjects, hence no adding or removing. The amounts stay open
 * where the two expressions above allow it, and a note can be left with the table.
 */
const POSITION: FieldRow[] = [
  innerList(
    'list',
    '资金头寸表',
    'Capital position',
    [
      subject('sourceSubject', '资金来源', 'Sources', 0),
      typed('sourceAmount', '来源金额', 'Money in', IS_SOURCE),
      subject('useSubject', '资金运用', 'Uses', 1),
      typed('useAmount', '运用金额', 'Money out', IS_USE),
    ],
    { noAddButton: true, noRemoveButton: true },
    { hidePagination: true },
  ),
  ['note', '备注', 'Note', 'TextAreaWidget', wide],
];
/**
 * Shortens the messages of the two fields below.
 */
const said = (chinese: string, english: string) => text([chinese, english]);
/**
 * Both days are required, because movementsIn compares with a first and a last day and counts both
 * of them in. The rules repeat the requirement in order to give a message of their own.
 */
const PERIOD: FieldRow[] = [
  [
    'capitalPositionForecastDate',
    '开始时间',
    'From',
    'DateWidget',
    {
      must: true,
      rules: [{ required: true, message: said('头寸预测开始时间不能为空！', 'Please enter the first day!') }],
    },
  ],
  [
    'capitalPositionForecastEndDate',
    '结束时间',
    'Until',
    'DateWidget',
    { must: true, rules: [{ required: true, message: said('结束时间不能为空！！', 'Please enter the last day!') }] },
  ],
];
/**
 * The names are those of a Movement in capitalPosition.ts, so its list can be shown without being
 * converted. Since a movement has one amount, one of the last two columns stays empty in each row.
 */
const MOVEMENTS: FieldRow[] = [
  ['date', '日期', 'Date', 'DateWidget'],
  ['subject', '科目', 'Subject'],
  ['party', '往来单位', 'Party'],
  ['number', '编号', 'No.'],
  money('sourceAmount', '资金来源', 'Sources'),
  money('useAmount', '资金运用', 'Uses'),
];

/**
 * For lists that are there to be read: no rows are added or removed, and there is no column of
 * operations.
 */
const given = { noAddButton: true, noRemoveButton: true, hideOperationColumn: true };
/**
 * Puts the start button before searching and resetting, for lists in which people pick a row to
 * begin something with.
 */
const CHOICE = [START, SEARCH, RESET];

/**
 * Joins the pieces above into templates: a code, a title, a collection, a schema and the service.
 * The codes are used elsewhere, for instance financingStartCustomers and financingStartContracts
 * in flow_data_config.ts, so renaming one breaks the page that asks for it. The lists from which a
 * request starts read the collections ending in _res, while the query lists of lenders, contracts
 * and withdrawals read the plain ones. The relations find their rows by the hidden ids, contractId
 * for withdrawals and withdrawalId for repayments. The three templates of the capital position
 * share one collection and differ in their forms: the period, the table and the movements.
 */
export const examples = [
  template('financingCustomer', LENDERS, 'financing_customer_info', lender, financing),
  template(
    'financingCustomerQuery',
    LENDERS,
    'financing_customer_info',
    list(LENDER_COLUMNS, { search: ['custName', 'custBusiType'] }),
    financing,
  ),
  template(
    'financingStartCustomers',
    LENDERS,
    'financing_customer_info_res',
    list(LENDER_COLUMNS, { search: ['custName', 'custBusiType'], searchButtons: CHOICE }),
    financing,
  ),
  relation(
    'financingPartyRelation',
    CONTRACTS,
    { code: 'financingContract', collectionName: 'financing_contract_info' },
    [['financingWithdrawalHistory', WITHDRAWALS, { relatedFieldName: 'content.formData.contractId' }]],
  ),
  relation(
    'financingWithdrawprincipalRelation',
    WITHDRAWALS,
    { code: 'financingWithdrawal', collectionName: 'financing_contract_withdrawal' },
    [['financingRepaid', ['还款记录', 'Repayments'], { relatedFieldName: 'content.formData.withdrawalId' }]],
  ),
  relation(
    'financingCustomerRelation',
    LENDERS,
    { code: 'financingCustomer', collectionName: 'financing_customer_info' },
    [],
  ),

  template('financingContract', CONTRACTS, 'financing_contract_info', contract, financing),
  template(
    'financingContractQuery',
    CONTRACTS,
    'financing_contract_info',
    list(CONTRACT_COLUMNS, { search: ['financingCustName', 'contractCode', 'paperContractCode'] }),
    financing,
  ),
  template(
    'financingStartContracts',
    CONTRACTS,
    'financing_contract_info_res',
    list(CONTRACT_COLUMNS, { search: ['financingCustName', 'paperContractCode'], searchButtons: CHOICE }),
    financing,
  ),

  template('financingWithdrawal', WITHDRAWALS, 'financing_contract_withdrawal', withdrawal, financing),
  template(
    'financingWithdrawalQuery',
    WITHDRAWALS,
    'financing_contract_withdrawal',
    list([...WITHDRAWAL_COLUMNS.slice(0, 2), ON_PAPER, ...WITHDRAWAL_COLUMNS.slice(2)], {
      search: ['financingCustName', 'withdrawalCode', 'withdrawalDate'],
      ...given,
    }),
    financing,
  ),
  template(
    'financingWithdrawalHistory',
    WITHDRAWALS,
    'financing_contract_withdrawal',
    list(WITHDRAWAL_COLUMNS.slice(1), { search: ['withdrawalCode'], hideOperationColumn: true }),
    financing,
  ),

  template(
    'financingRepaymentQuery',
    ['融资还款', 'Repayments'],
    'financing_contract_withdrawal_res',
    list(PERIODS, {
      search: ['financingCustName', 'withdrawalCode', 'planPayDate', 'repaymentState'],
      searchButtons: CHOICE,
      apiConfig: { queryList: { rowKey: 'periodId' } },
      ...given,
    }),
    financing,
  ),
  template(
    'financingRepaymentApply',
    ['还款申请', 'Repayment request'],
    'financing_repayment_apply',
    {
      ...about(form(REPAYMENT), 'planPayDate', 'realPayPrincipal', 'realPayInterest'),
      buttons: [
        {
          btnName: '确认还款',
          enName: 'Confirm the repayment',
          type: 'primary',
          onClick: 'release',
          showExpression: 'props.isAtOnce && !props.readonlyPage',
        },
        { ...SAVE, showExpression: '!props.isAtOnce && !props.readonlyPage' },
      ],
    },
    financing,
  ),
  template(
    'financingRepaid',
    ['还款记录', 'Repayments'],
    'financing_repayment_apply_res',
    sublist(of(REPAYMENT, 'planPayDate', 'realPayPrincipal', 'realPayInterest')),
    financing,
  ),
  template(
    'financingRepaymentPlanAdjust',
    ['还款计划调整', 'Adjusted schedule'],
    'financing_repayment_plan',
    form(ADJUSTMENT),
    financing,
  ),

  template(
    'financingFundTransfer',
    ['资金划转', 'Fund transfers'],
    'financing_fund_transfer',
    about(form(TRANSFER), 'transferAmount', 'transferDate'),
    financing,
  ),
  template(
    'financingFundTransferQuery',
    ['资金划转', 'Fund transfers'],
    'financing_fund_transfer',
    list(of(TRANSFER, ...TRANSFER.slice(0, -1).map(([name]) => name)), {
      search: ['applyPeople', 'transferDate'],
      searchButtons: CHOICE,
      ...given,
    }),
    financing,
  ),

  template(
    'financingAlgTemplateConfig',
    ['融资算法模板', 'Algorithm templates'],
    'financing_alg_template',
    form(ALGORITHM),
    financing,
  ),
  template(
    'financingAlgTemplateConfigQuery',
    ['融资算法模板', 'Algorithm templates'],
    'financing_alg_template',
    list(ALGORITHM, { search: ['templateName'], hideOperationColumn: true }),
    financing,
  ),
  template(
    'financingBankUnionCode',
    ['银行联行号', 'Bank codes'],
    'financing_bank_union_code',
    form(BANK_CODE),
    'payment',
  ),
  template(
    'financingBankUnionCodeQuery',
    ['银行联行号', 'Bank codes'],
    'financing_bank_union_code',
    list(BANK_CODE, { search: ['bankName', 'unionCode'] }),
    'payment',
  ),
  template(
    'financingMonthBalance',
    ['融资月末余额', 'Monthly balances'],
    'financing_contract_withdrawal_res',
    list(BALANCES, { search: ['custName', 'month'], ...given }),
    financing,
  ),
  template(
    'financingWeightedQuery',
    ['融资加权查询', 'Weighted borrowing'],
    'financing_contract_withdrawal_res',
    list(WEIGHTED, { search: ['custName'], ...given, totalUpFields: ['balance', 'share', 'rate', 'days'] }),
    'payment',
  ),

  template(
    'capitalPositionForecast',
    ['头寸预测分析', 'Capital position'],
    'fm_capital_balance_porecast',
    form(PERIOD, [
      { btnName: '计算', enName: 'Calculate', type: 'primary', onClick: 'onCalculate' },
      { btnName: '查询', enName: 'Search', onClick: 'onCalculateQuery' },
      { btnName: '导出明细', enName: 'Export the details', onClick: 'myExport' },
    ]),
    financing,
  ),
  template(
    'capitalPositionForecastData',
    ['资金头寸表', 'Capital position'],
    'fm_capital_balance_porecast',
    form(POSITION, []),
    { ...financing, serviceName: 'contract' },
  ),
  template(
    'capitalPositionDetail',
    ['头寸明细', 'Movements'],
    'fm_capital_balance_porecast',
    form(MOVEMENTS, []),
    financing,
  ),
];
