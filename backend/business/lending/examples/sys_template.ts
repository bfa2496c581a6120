/** What a loan on a contract is applied for with, the contracts that have money left, and bills that pay a project. */
import {
  amount,
  at,
  type FieldRow,
  fields,
  form,
  innerList,
  LATER,
  list,
  RESET,
  SAVE,
  SEARCH,
  START,
  sublist,
  template,
  titledLists,
  together,
  YES_OR_NO,
} from '@backend/exampleData/templates';
import { type Title, text } from '@backend/server/texts';
import type { ButtonRecord } from '@/admin/templates/types';

/**
 * Each template in this list is filed under this service and category.
 */
const contract = { serviceName: 'contract', category: 'payment' };
/**
 * Required and at least 0.01, so 0 is refused.
 */
const positive = { ...amount, must: true, rules: [{ min: 0.01 }] };
const computed = { ...amount, disabled: true };
const hidden = { showExpression: 'false' };
/**
 * Rows of such a list come with the document; they can be neither added nor removed in the form.
 */
const given = { noAddButton: true, noRemoveButton: true };

// ---------------------------------------------------------------- the application

/** What is held back isn't paid out. */
const net = {
  function: 'netDrawdownAmount',
  params: { loanAmount: 'loanAmount', marginList: 'marginList', chargeList: 'chargeList' },
  target: 'actualAmount',
};
/**
 * Set on the loan amount and on both lists of deductions, because a change in any of them alters
 * what is paid out: `net` has `actualAmount` as its target, the other calculation the payees. A
 * loan of 1,000,000 with a deposit of 50,000 held back leaves 950,000.
 */
const paid = { linkCalc: [net, { function: 'payoutToOnlyPayee', target: 'payeeInfo' }] };

/**
 * `loanAmount` and `actualAmount` are named in `net` as source and target, so renaming either here
 * means renaming it there.
 */
const LOAN: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'DisplayWidget'],
  ['contractCode', '合同编号', 'Contract no.', 'DisplayWidget'],
  ['loanNum', '借据编号', 'Loan no.', 'DisplayWidget'],
  ['loanAmount', '放款金额', 'Paid out', 'InputNumberWidget', { ...positive, ...paid }],
  ['actualAmount', '实际放款金额', 'After deductions', 'InputNumberWidget', computed],
  ['estimateLoanDate', '预计放款日', 'Expected payout', 'DateWidget', { must: true }],
];
/**
 * Whole months, and 0 is allowed. Kept out of `LOAN` because only the application for leases asks
 * for it.
 */
const LATER_START: FieldRow = [
  'preRentPeriod',
  '租前期（月）',
  'Months before the rent',
  'InputNumberWidget',
  { precision: 0, rules: [{ min: 0 }] },
];

/** Typed beside the form, into the same document. */
const PLANS: FieldRow[] = [
  ['agreedRepayMent', '约定还款明细', 'Agreed repayments', 'DisplayWidget', hidden],
  ['algorithmItemInfo', '分段明细', 'Segments', 'DisplayWidget', hidden],
];

/**
 * Locks a cell in the form and in the list. In the two lists below that leaves `held` as the one
 * column to decide on.
 */
const fixed = { disabled: true, editableInList: false };
/**
 * Used by charges and deposits alike, since `net` takes in both lists.
 */
const held: FieldRow = ['ifDeduct', '是否内扣', 'Held back', 'RadioWidget', { must: true, width: 120 }, YES_OR_NO];
/**
 * The kinds of charges depend on the contract, so the caller names the parameter. The block is
 * hidden while there are no charges; `|| []` lets the expression work on a document that has no
 * `chargeList` at all.
 */
const chargesOf = (paramCode: string) =>
  innerList(
    'chargeList',
    '费用',
    'Charges',
    [
      ['chargeType', '费用类型', 'Kind', 'SelectParamWidget', { paramCode, ...fixed }],
      ['chargeAmount', '费用金额', 'Charge', 'InputNumberWidget', { ...amount, ...fixed }],
      held,
    ],
    { ...given, ...paid, showExpression: '(rootFormData.chargeList || []).length > 0' },
  );
const DEPOSITS = innerList(
  'marginList',
  '押金',
  'Deposits',
  [['marginCollectAmount', '金额', 'Amount', 'InputNumberWidget', { ...amount, ...fixed }], held],
  { ...given, ...paid, showExpression: '(rootFormData.marginList || []).length > 0' },
);

/**
 * Picking a payee copies the fields under `mapValues` from the chosen account into the row,
 * including `custId`, which has no column of its own. The bank fields stay open to typing
 * afterwards. `chargeAmount` is what the payee receives here, unlike the field of that name in
 * `chargesOf`.
 */
const PAYEES = innerList('payeeInfo', '收款人', 'Payees', [
  [
    'custName',
    '收款人',
    'Payee',
    'SelectSchemaWidget',
    {
      must: true,
      width: 250,
      serviceName: 'customer',
      codes: [['custAccountInfo']],
      mapValues: {
        custId: 'content.formData.customerId',
        custName: 'content.formData.custName',
        bankAccountName: 'content.formData.bankAccountName',
        openingBank: 'content.formData.openingBank',
        bankAccountNo: 'content.formData.bankAccountNo',
      },
    },
  ],
  ['bankAccountName', '户名', 'Bank Account Name', 'InputWidget', { must: true, width: 250 }],
  ['openingBank', '开户行', 'Opening Bank', 'InputWidget', { must: true }],
  ['bankAccountNo', '银行账号', 'Bank Account No.', 'InputWidget', { must: true, width: 210 }],
  ['chargeAmount', '收款金额', 'Amount', 'InputNumberWidget', positive],
]);

/**
 * Builds both applications. They differ in their rows and in the parameter for charges, while the
 * hidden plans, payees and deposits are common to them, so a change here reaches leases and
 * factoring alike.
 */
const application = (rows: readonly FieldRow[], chargeType: string) => ({
  type: 'object' as const,
  ...together(fields([...rows, ...PLANS]), titledLists(PAYEES, chargesOf(chargeType), DEPOSITS)),
  buttons: [LATER, SAVE],
  uiSchema: { facts: ['loanAmount', 'estimateLoanDate'] },
});

/**
 * The total is shown for reference and can't be typed. Each account needs a holder, a bank, a
 * number and an amount of at least 0.01.
 */
const ACCOUNTS: FieldRow[] = [
  ['actualAmount', '实际投放金额', 'Paid out', 'InputNumberWidget', computed],
  innerList('lendAccount', '放款账号', 'Accounts', [
    ['accountName', '户名', 'Holder', 'InputWidget', { must: true, maxLength: 80 }],
    ['openingBank', '开户行', 'Bank', 'InputWidget', { must: true, maxLength: 80 }],
    ['bankAccountNo', '账号', 'Account', 'InputWidget', { must: true, maxLength: 40 }],
    ['amountPayment', '本次支付金额', 'Paid now', 'InputNumberWidget', positive],
  ]),
];

/**
 * Net amount and tax are both required and positive, so an invoice with a tax of 0 can't be
 * entered.
 */
const TAXES: FieldRow[] = [
  ['invoiceNo', '发票号码', 'Invoice no.', 'InputWidget', { must: true, maxLength: 40, width: 180 }],
  ['issuer', '开票方', 'Issued by', 'InputWidget', { must: true, maxLength: 80, isDefaultSearchLabel: true }],
  ['invoiceDate', '开票日期', 'Issued on', 'DateWidget', { must: true, width: 120 }],
  ['netAmount', '不含税金额', 'Net amount', 'InputNumberWidget', { ...positive, width: 140 }],
  ['taxAmount', '进项税额', 'Input tax', 'InputNumberWidget', { ...positive, width: 130 }],
];

// ---------------------------------------------------------------- where it begins

const CONTRACTS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  ['projectName', '项目名称', 'Project', 'InputWidget', at('projectName', 260)],
  ['ContractCode', '合同编号', 'Contract no.', 'InputWidget', at('ContractCode', 130)],
  ['principal', '合同金额', 'Contract amount', 'InputNumberWidget', { ...amount, ...at('principal', 150) }],
  ['left', '可放款余额', 'Left to pay out', 'InputNumberWidget', { ...amount, ...at('left', 150) }],
];
/**
 * The two lists of contracts share columns, search fields and collection; just code and title tell
 * them apart. `ContractCode` is spelled with a capital here, unlike `contractCode` in `LOANS`, and
 * the search has to follow the spelling of its column.
 */
const contractsTo = (code: string, title: Title) =>
  template(
    code,
    title,
    'contract_main_info_res',
    list(CONTRACTS, { search: ['custName', 'projectName', 'ContractCode'], searchButtons: [START, SEARCH, RESET] }),
    contract,
  );

/**
 * `isState` is keyed by the Chinese text of the state, so a state with other wording doesn't get
 * the look of 已放款.
 */
const LOANS: FieldRow[] = [
  ['loanNum', '借据编号', 'Loan no.', 'InputWidget', at('loanNum', 110)],
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  ['contractCode', '合同编号', 'Contract no.', 'InputWidget', at('contractCode', 130)],
  ['loanAmount', '放款金额', 'Paid out', 'InputNumberWidget', { ...amount, ...at('loanAmount', 150) }],
  ['loanDate', '放款日', 'Payout', 'DateWidget', at('loanDate', 130)],
  ['loanState', '状态', 'State', 'InputWidget', { ...at('loanState', 110), isState: { 已放款: 'good' } }],
];

/**
 * `onClick` holds the name of an action, not a function, so a name changed here must change where
 * the action is defined as well.
 */
const BEGIN: ButtonRecord[] = [
  { btnName: '生成租金表', enName: 'Make the schedule', onClick: 'createSchedule' },
  { btnName: '保理放款', enName: 'On a factoring contract', onClick: 'lendOnFactoring' },
  { btnName: '租赁放款', enName: 'On a lease', onClick: 'lendOnLease', type: 'primary' },
];

// ---------------------------------------------------------------- bills

const BILL: FieldRow[] = [
  ['billNo', '票据号码', 'Bill no.', 'InputWidget', { must: true, maxLength: 40 }],
  ['billKind', '票据种类', 'Kind', 'SelectParamWidget', { must: true, paramCode: 'billKind', defaultValue: '1' }],
  ['billAmount', '票面金额', 'Amount', 'InputNumberWidget', positive],
  ['drawer', '出票人', 'Drawer', 'InputWidget', { must: true, maxLength: 80 }],
  ['acceptor', '承兑人', 'Accepted by', 'InputWidget', { must: true, maxLength: 80 }],
  ['payee', '收款人', 'Payee', 'InputWidget', { must: true, maxLength: 80 }],
  ['issueDate', '出票日期', 'Drawn on', 'DateWidget', { must: true }],
  [
    'dueDate',
    '到期日期',
    'Due on',
    'DateWidget',
    {
      must: true,
      rules: [
        {
          validator: 'financingContractDateValidator',
          operator: '>',
          compareTo: 'issueDate',
          message: text(['到期日期应晚于出票日期', 'A bill falls due after the day on which it was drawn']),
        },
      ],
    },
  ],
];
/**
 * Kept out of `BILL` so that it closes the form, after any extra fields.
 */
const REMARK: FieldRow = ['remark', '备注', 'Remark', 'TextAreaWidget', { colspan: 12, maxLength: 500 }];
/**
 * Asked only for a bill that was received: who endorsed it, which may stay empty, and the day it
 * came in, which may not.
 */
const RECEIVED: FieldRow[] = [
  ['endorser', '背书人', 'Endorsed by', 'InputWidget', { maxLength: 80 }],
  ['receivedOn', '收票日期', 'Received on', 'DateWidget', { must: true }],
];
/**
 * Without `more` the form has the common fields and the remark. The due date has to lie after the
 * issue date, not on it: a bill drawn on 1 March is due on 2 March at the earliest.
 */
const bill = (code: string, title: Title, more: readonly FieldRow[] = []) =>
  template(
    code,
    title,
    'acceptance_bill_info',
    { ...form([...BILL, ...more, REMARK]), uiSchema: { facts: ['billNo', 'billAmount', 'dueDate'] } },
    contract,
  );

const APPLICATION: Title = ['放款申请', 'Payout request'];
/**
 * Both applications and the list `lendProcessQuery` work on this one collection, so a field
 * renamed in a form has to be renamed in the list too.
 */
const LOAN_DOCUMENTS = 'contract_loan_info';

/**
 * The application on a lease has the months before the rent and takes its charges from
 * `chargeType`; the one on factoring has no such months and uses `factorChargeType`. Issued and
 * received bills also share a collection, and the received one adds `RECEIVED`.
 */
export const examples = [
  template('lendApplication', APPLICATION, LOAN_DOCUMENTS, application([...LOAN, LATER_START], 'chargeType'), contract),
  template('lendApplicationFactor', APPLICATION, LOAN_DOCUMENTS, application(LOAN, 'factorChargeType'), contract),
  template(
    'accountMaintenanceFactor',
    ['银行账号', 'Bank accounts'],
    'contract_account_info',
    form(ACCOUNTS),
    contract,
  ),
  template('maintenanceTax', ['进项税', 'Input tax'], 'contract_tax_info', sublist(TAXES), contract),
  contractsTo('leasesToLendOn', ['可放款的租赁合同', 'Leases to pay out']),
  contractsTo('factoringToLendOn', ['可放款的保理合同', 'Factoring contracts to pay out']),
  template(
    'lendProcessQuery',
    ['放款申请', 'Payout request'],
    LOAN_DOCUMENTS,
    list(LOANS, { search: ['custName', 'contractCode', 'loanNum'], buttons: BEGIN }),
    contract,
  ),
  bill('acceptanceBill', ['开出的承兑汇票', 'Bill that is issued']),
  bill('acceptanceBill-in', ['收到的承兑汇票', 'Bill that was received'], RECEIVED),
];
