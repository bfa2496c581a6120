/** Refunds and other payments, and the register that follows what the bank says of them. */
import { computed, PAID_TO } from '@backend/business/factoring/examples/parts/payees';
import {
  apart,
  at,
  EXPORT,
  type FieldRow,
  fields,
  form,
  innerList,
  list,
  money,
  RESET,
  SAVE,
  SEARCH,
  START,
  shown,
  template,
  titledLists,
  together,
} from '@backend/exampleData/templates';
import { type Title, text } from '@backend/server/texts';

/**
 * Passed to every template in this file, so a change here moves them all.
 */
const contract = { serviceName: 'contract', category: 'payment' };
const PAYMENT: Title = ['付款信息', 'Payment request'];

const CUSTOMER: FieldRow = ['custName', '客户名称', 'Customer', 'DisplayWidget'];
/**
 * Typed amounts are required and have two decimals; the others take the computed settings from the
 * payees' part. The field name is the same either way, so the facts of each request find it.
 * Deposit refunds and other payments are typed, other refunds and law fees computed.
 */
const amountOf = (chinese: string, english: string, isTyped: boolean): FieldRow => [
  'deductActualAmountPaid',
  chinese,
  english,
  'InputNumberWidget',
  isTyped ? { must: true, precision: 2 } : computed,
];
const DAY: FieldRow = ['paymentDate', '付款日期', 'Paid on', 'DateWidget', { must: true }];
/**
 * Mind the codes: '0' reads 是 (yes) and '1' reads 否 (no). The refund payout6c, stored with
 * isOverRent '1', thus shows as not late.
 */
const LATE: FieldRow = [
  'isOverRent',
  '租金是否逾期',
  'Late with rents',
  'SelectWidget',
  { disabled: true },
  { enum: ['0', '1'], enumNames: ['是', '否'] },
];
const REMARK: FieldRow = ['remark', '备注', 'Remark', 'TextAreaWidget', { colspan: 12, maxLength: 500 }];

/**
 * Joins the given rows, grouped under the payment title, with the lists of PAID_TO. The facts name
 * three fields, so the rows passed in must include the customer, an amount and the day, as the
 * three callers do. The const assertion keeps the type at the literal 'object' instead of any
 * string.
 */
const request = (...rows: FieldRow[]) => ({
  type: 'object' as const,
  ...together(fields(rows, { group: PAYMENT }), titledLists(...PAID_TO)),
  buttons: [SAVE],
  uiSchema: { facts: ['custName', 'deductActualAmountPaid', 'paymentDate'] },
});

/** Who gets how much, and where, follows from the fees. */
const fixed = { disabled: true, editableInList: false };
/**
 * The names are the keys of the entries in bankInstructionsList. Every column is fixed, since the
 * payee of a law fee is not chosen here.
 */
const FIRM: FieldRow[] = [
  ['payee', '收款人', 'Payee', 'InputWidget', { ...fixed, ...apart }],
  ['bankAccountName', '户名', 'Bank Account Name', 'InputWidget', { ...fixed, width: 210, ...apart }],
  ['openingBank', '开户行', 'Opening Bank', 'InputWidget', { ...fixed, width: 190, ...apart }],
  ['bankAccountNo', '银行账号', 'Bank Account No.', 'InputWidget', { ...fixed, width: 210, ...apart }],
  ['payeeAmount', '收款金额', 'Amount', 'InputNumberWidget', { ...fixed, precision: 2, width: 150, ...apart }],
];
/**
 * Only the amount can be typed, and only on lines with a number. In the stored law fee, lines '1'
 * and '2' are open, while the payee's line has an empty number and stays disabled. The rule allows
 * 0, which the second line there holds. A change of the amount is tied to
 * splitPostInstructionAmount through linkCalc.
 */
const FEE_LINES: FieldRow[] = [
  ['feeName', '费用类型', 'Fee', 'InputWidget', { ...fixed, ...apart }],
  ['number', '分笔', 'Part', 'InputWidget', { ...fixed, width: 80, ...apart }],
  ['PK', '记账码', 'Posting key', 'InputWidget', { ...fixed, width: 110, ...apart }],
  ['accountNO', '科目或供应商编号', 'Account or vendor no.', 'InputWidget', { ...fixed, width: 200, ...apart }],
  [
    'rmbValue',
    '金额',
    'Amount',
    'InputNumberWidget',
    {
      ...apart,
      precision: 2,
      width: 170,
      rules: [{ min: 0 }],
      disabled: '$:!context.formData.number',
      linkCalc: [{ function: 'splitPostInstructionAmount' }],
    },
  ],
];
/**
 * Spread as the last two arguments of innerList: first the settings of the field, then those of
 * its table. The const assertion makes this a tuple of two, without which TypeScript would refuse
 * to spread it into fixed parameters.
 */
const givenRows = [
  { noAddButton: true, noRemoveButton: true },
  { hideOperationColumn: true, hidePagination: true },
] as const;

/** Fees that nobody pays yet. */
const FEES: FieldRow[] = [
  shown('payeeName', '收款单位', 'Payee', 200),
  ['feeType', '费用类型', 'Fee', 'SelectParamWidget', { paramCode: 'lawFeeType', ...at('feeType', 190) }],
  ['custName', '债务人', 'Debtor', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  money('unCollectAmount', '未付金额', 'Unpaid'),
];

/**
 * Labels belong to codes by position: '2' is the law fee payment. A label put in the middle
 * without its code would shift those after it.
 */
const KINDS = {
  enum: ['0', '1', '2', '3', '4'],
  enumNames: [
    text(['付款申请', 'Payment request']),
    text(['保证金退还', 'Deposit refund']),
    text(['法律付款', 'Law fee payment']),
    text(['其他退款', 'Other refund']),
    text(['其他付款', 'Other payment']),
  ],
};

/**
 * The result column reads the paymentState parameters and not workFlowResult, because a registered
 * payment may still be waiting: code '3' exists only there. The form that records a result offers
 * the three final ones.
 */
const REGISTER: FieldRow[] = [
  shown('workFlowNO', '付款编号', 'Payment no.', 120),
  ['paymentType', '付款类型', 'Kind', 'SelectWidget', at('paymentType', 150), KINDS],
  ['payeeName', '收款人', 'Payee', 'InputWidget', { isDefaultSearchLabel: true, ...at('payeeName') }],
  money('payeeAmount', '付款金额', 'Amount'),
  ['paymentDate', '付款日期', 'Paid on', 'DateWidget', at('paymentDate', 120)],
  [
    'workFlowResult',
    '付款结果',
    'Result',
    'SelectParamWidget',
    { paramCode: 'paymentState', isState: true, ...at('workFlowResult', 110) },
  ],
  shown('FinAPDate', '财务处理时间', 'At finance since', 150),
  shown('currentActionTaker', '当前处理人', 'Waits for', 110),
];

/**
 * These are the columns on show; the start settings for this list also map custId and itemId into
 * the request.
 */
const RESTS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  shown('custAccountName', '原付款人', 'Paid by', 260),
  shown('transCode', '流水号', 'Bank no.', 140),
  ['transDate', '交易日期', 'Received on', 'DateWidget', at('transDate', 120)],
  money('thisCollectAmount', '可退金额', 'To refund'),
];
/**
 * The start settings hand the project on as projectUniqueId, taken from uniqueId, not from the
 * projectNo shown here.
 */
const PROJECTS: FieldRow[] = [
  shown('projectNo', '项目编号', 'Project no.', 110),
  ['projectName', '项目名称', 'Project', 'InputWidget', { isDefaultSearchLabel: true, ...at('projectName') }],
  shown('custName', '客户名称', 'Customer', 280),
];
/**
 * Gives a list the button that starts a request from the ticked row. Each start list below adds
 * its own search fields.
 */
const starting = { searchButtons: [START, SEARCH, RESET] };

/**
 * Other files refer to these codes: the start settings by OtherRefundStart, OtherPaymentStart and
 * lawFeesToPay, the stored payments by the codes of their request forms. LawFeePaymentRequest is
 * built without the request helper, since its payees are a fixed table and its facts lead with the
 * law firm instead of the customer. The workFlowResult form reuses SAVE and changes only its two
 * labels, so the button still acts as SAVE does.
 */
export const examples = [
  template(
    'marginRefundRequest',
    ['保证金退还', 'Deposit refund'],
    'paymentApply_Info',
    request(
      CUSTOMER,
      ['contractCode', '合同编号', 'Contract no.', 'DisplayWidget'],
      ['loanNum', '借据编号', 'Loan no.', 'DisplayWidget'],
      amountOf('退还金额', 'Refund', true),
      DAY,
      REMARK,
    ),
    contract,
  ),
  template(
    'otherRefundRequest',
    ['其他退款', 'Other refund'],
    'paymentApply_Info',
    request(CUSTOMER, amountOf('退款金额', 'Refund', false), DAY, LATE, REMARK),
    contract,
  ),
  template(
    'OtherPaymentRequest',
    ['其他付款', 'Other payment'],
    'paymentApply_Info',
    request(CUSTOMER, amountOf('付款金额', 'Amount', true), DAY, [
      'remark',
      '付款事由',
      'Purpose',
      'TextAreaWidget',
      { must: true, colspan: 12, maxLength: 500 },
    ]),
    contract,
  ),
  template(
    'PYPRegisterReport',
    ['付款登记', 'Payment register'],
    'paymentApply_Info',
    list(REGISTER, {
      search: ['workFlowNO', 'payeeName', 'paymentType', 'workFlowResult', 'paymentDate'],
      searchButtons: [SEARCH, RESET, EXPORT],
    }),
    contract,
  ),
  template(
    'workFlowResult',
    ['付款结果', 'Result'],
    'paymentApply_Info',
    form(
      [['workFlowResult', '付款结果', 'Result', 'SelectParamWidget', { paramCode: 'workFlowResult', ...apart }]],
      [{ ...SAVE, btnName: '确定', enName: 'OK' }],
    ),
    contract,
  ),
  template(
    'OtherRefundStart',
    ['其他退款', 'Other refund'],
    'verficationItem_collection',
    list(RESTS, { search: ['custName', 'transCode'], ...starting }),
    contract,
  ),
  template(
    'OtherPaymentStart',
    ['其他付款', 'Other payment'],
    'project_basic_info_res',
    list(PROJECTS, { search: ['projectNo', 'projectName', 'custName'], ...starting }),
    contract,
  ),
  template(
    'LawFeePaymentRequest',
    ['法律付款', 'Law fee payment'],
    'paymentApply_Info',
    {
      ...form([
        ['lawFirmName', '收款单位', 'Payee', 'DisplayWidget'],
        ['custName', '债务人', 'Debtor', 'DisplayWidget'],
        amountOf('付款金额', 'Amount', false),
        DAY,
        REMARK,
        innerList('bankInstructionsList', '收款人', 'Payees', FIRM, ...givenRows),
      ]),
      uiSchema: { facts: ['lawFirmName', 'deductActualAmountPaid', 'paymentDate'] },
    },
    contract,
  ),
  template(
    'LawFeePosting',
    ['入账信息', 'Posting'],
    'paymentApply_Info',
    form([innerList('postInstructionList', '入账指令', 'Posting lines', FEE_LINES, ...givenRows)]),
    contract,
  ),
  template(
    'lawFeesToPay',
    ['法律费用', 'Legal fees'],
    'litigation_management_fee',
    list(FEES, { search: ['payeeName', 'custName'], ...starting }),
    contract,
  ),
];
