/** What there is to bill, the bills, and the forms by which they are applied for. */
import {
  amount,
  apart,
  at,
  EXPORT,
  type FieldRow,
  form,
  innerList,
  list,
  money,
  officeTemplate,
  RESET,
  SAVE,
  SEARCH,
  shown,
  template,
  without,
} from '@backend/exampleData/templates';
import { text } from '@backend/server/texts';
import type { ButtonRecord, FieldSchema } from '@/admin/templates/types';
import type { StageName } from '@/business/invoices/records';

/**
 * Goes with each plain template below; the office templates are given a form instead.
 */
const contract = { serviceName: 'contract', category: 'payment' };

/**
 * Given to button as its last argument, this replaces the default props.isAtWork and doesn't add
 * to it: props.mayIssue alone then decides whether the button shows.
 */
const FINANCE = { showExpression: 'props.mayIssue' };

/** They only stand on the screens where they do something. */
const button = (btnName: string, enName: string, onClick: string, more?: Partial<ButtonRecord>): ButtonRecord => ({
  btnName,
  enName,
  onClick,
  showExpression: 'props.isAtWork',
  ...more,
});

/**
 * A column that holds a code and shows its title from the parameter paramCode. Columns that need
 * more than a width, such as isState or enWidth, are written out in full because this takes no
 * further options.
 */
const code = (name: string, chinese: string, english: string, paramCode: string, width = 100): FieldRow => [
  name,
  chinese,
  english,
  'SelectParamWidget',
  { paramCode, ...at(name, width) },
];
/**
 * Stands first in the lists of dues, bills, kept bills and payments, so a change here reaches them
 * all.
 */
const CUSTOMER: FieldRow = [
  'custName',
  '客户名称',
  'Customer',
  'InputWidget',
  { isDefaultSearchLabel: true, ...at('custName') },
];
const AGREEMENT = shown('singleFactorProtocolCode', '合同编号', 'Contract no.', 100);
const KIND = code('makeInvoiceType', '票据类型', 'Bill', 'makeInvoiceType', 70);
/**
 * The column is named paymentType but takes its titles from the parameter billedFor: '01' is shown
 * as rent and '06' as the factoring fee.
 */
const BILLED_FOR: FieldRow = [
  'paymentType',
  '款项',
  'For',
  'SelectParamWidget',
  { paramCode: 'billedFor', ...at('paymentType', 90), enWidth: 116 },
];
const TERM = shown('term', '期次', 'Term', 50);
const DUE_ON: FieldRow = ['planCollectDate', '应收日期', 'Due', 'DateWidget', at('planCollectDate', 100)];

/**
 * Shared by the billing list, the billing state and the choice of what a bill is for. A column
 * added here appears in all three, unless it is filtered out as invoiceState is for the last one.
 */
const DUES: FieldRow[] = [
  CUSTOMER,
  AGREEMENT,
  BILLED_FOR,
  TERM,
  DUE_ON,
  money('planCollectAmount', '应收金额', 'Amount due', 120),
  money('UnInvoiceMoneyBillApply', '未申请金额', 'Not applied for', 120),
  KIND,
  [
    'billStatus',
    '开票状态',
    'Billed',
    'SelectParamWidget',
    { paramCode: 'billStatus', isState: { 1: 'waiting', 2: 'running', 3: 'good', 4: 'bad' }, ...at('billStatus', 105) },
  ],
  code('invoiceState', '开票进度', 'Progress', 'invoiceState', 100),
];
/**
 * The order matters: relateAccountReceivable takes the first three, which are customer, contract
 * and what is billed. A field put in front of these would push one of them out of that search.
 */
const SEARCHED = [
  'custName',
  'singleFactorProtocolCode',
  'paymentType',
  'makeInvoiceType',
  'planCollectDate',
  'billStatus',
];

/** The columns of the workbook with bills that were written elsewhere, besides the kind of bill. */
const IMPORTED: FieldRow[] = [
  ['custCode', '客户编号', 'Customer no.'],
  ['ticketNum', '票据号码', 'Bill no.'],
  ['applyInvoiceMoney', '票据金额', 'Amount'],
  ['billDate', '开具日期', 'Issued'],
  ['taxRate', '税率', 'VAT rate'],
  ['VAT', '税额', 'VAT'],
  ['remark', '票据备注', 'Remark'],
];

/**
 * Keyed by StageName so that the type check fails when a stage has no colour. Both ways of taking
 * a bill back, voided and redLettered, share 'over', which sets them apart from the failures in
 * 'bad'.
 */
const STAGE_COLOURS: Readonly<Record<StageName, 'running' | 'good' | 'waiting' | 'bad' | 'over'>> = {
  noted: 'waiting',
  unordered: 'bad',
  ordered: 'running',
  partlyInvoiced: 'running',
  failed: 'bad',
  issued: 'good',
  voided: 'over',
  redLettered: 'over',
};
/**
 * Used for the column in the lists and for the disabled field in the forms that take bills back,
 * so a stage looks the same in both.
 */
const STAGE = { paramCode: 'billStage', isState: STAGE_COLOURS };
/**
 * The base of two kinds of list: the full one with buttons and search, and the short one for
 * attachments, which leaves out columns by their names. Renaming custName or activationNoToInt
 * here means renaming it in that filter too.
 */
const BILL: FieldRow[] = [
  CUSTOMER,
  AGREEMENT,
  ['applyInvoiceMoney', '票据金额', 'Amount', 'InputNumberWidget', { ...amount, ...at('applyInvoiceMoney', 120) }],
  shown('ticketNum', '票据号码', 'Bill no.', 130),
  shown('activationNoToInt', '放款次数', 'Payment', 75),
  KIND,
  BILLED_FOR,
  TERM,
  ['billDate', '开具日期', 'Issued', 'DateWidget', at('billDate', 100)],
  ['stage', '状态', 'State', 'SelectParamWidget', { ...STAGE, ...at('stage', 130) }],
];
/**
 * One list for two templates, invoiceDetailManage and invoiceDetailManageOn, so they can't drift
 * apart. The third argument of each button is the name of a handler that the screen has to
 * provide. The buttons keep the default condition props.isAtWork; batchSubmit adds only its type.
 */
const bills = list(BILL, {
  buttons: [
    button('批量删除', 'Delete orders', 'batchDelete'),
    button('批量下载', 'Download', 'batchDownload'),
    button('批量发送邮件', 'Mail', 'batchSendMail'),
    button('获取发票', 'Fetch invoices', 'downloadOrder'),
    button('批量提交订单', 'Place orders', 'batchSubmit', { type: 'primary' }),
  ],
  search: ['custName', 'singleFactorProtocolCode', 'makeInvoiceType', 'ticketNum', 'billDate', 'stage'],
  searchButtons: [SEARCH, RESET, EXPORT],
  totalUpFields: ['applyInvoiceMoney'],
});

/** What is known already, and only read. */
const read = (name: string, chinese: string, english: string, more?: FieldRow[4]): FieldRow => [
  name,
  chinese,
  english,
  'DisplayWidget',
  more,
];
/**
 * Unlike read, this keeps the number widget and merely disables it, so that the options in amount
 * still apply to a figure that can't be edited.
 */
const readAmount = (name: string, chinese: string, english: string): FieldRow => [
  name,
  chinese,
  english,
  'InputNumberWidget',
  { ...amount, disabled: true },
];
/**
 * Whether a bill is issued is judged by its number alone: a missing or empty ticketNum counts as
 * not issued, whatever its stage says.
 */
const isIssued = { showExpression: '!!refData.ticketNum' };
/**
 * Must stay the exact opposite of isIssued. The invoice form uses both, so it shows either the
 * amount not yet applied for or the number and date of the bill, never the two together.
 */
const isOpen = { showExpression: '!refData.ticketNum' };
/**
 * Heads the two application forms and the form behind the printed bills. Nothing in it can be
 * edited; what the user fills in comes from the rows that are put after it.
 */
const RECEIVER: FieldRow[] = [
  read('custName', '客户名称', 'Customer'),
  read('taxIdentNum', '纳税人识别号', 'Tax no.'),
  read('singleFactorProtocolCode', '合同编号', 'Contract no.'),
  ['planCollectDate', '应收日期', 'Due', 'DateWidget', { disabled: true }],
  readAmount('planCollectAmount', '应收金额', 'Amount due'),
  ['UnInvoiceMoney', '未申请金额', 'Not applied for', 'InputNumberWidget', { ...amount, disabled: true, ...isOpen }],
];
/** What a bill has once it is issued. */
const ISSUED: FieldRow[] = [
  read('ticketNum', '票据号码', 'Bill no.', isIssued),
  ['billDate', '开具日期', 'Issued', 'DateWidget', { disabled: true, ...isIssued }],
];
/**
 * The one amount the user enters when applying. It is required, while the amount still open stands
 * beside it as a disabled field for comparison.
 */
const APPLIED: FieldRow = ['applyInvoiceMoney', '申请金额', 'Amount', 'InputNumberWidget', { ...amount, must: true }];
/**
 * The limit of 200 is repeated in the rows of BATCH; change both, or a remark that fits in one
 * form is too long for the other.
 */
const REMARK: FieldRow = ['remark', '票据备注', 'Remark', 'TextAreaWidget', { colspan: 12, maxLength: 200 }];
/**
 * Disabled wherever it is used, so the user sees the form of the invoice but doesn't choose it
 * there.
 */
const FORM_OF_INVOICE: FieldRow = [
  'vatType',
  '发票形式',
  'Sent',
  'SelectParamWidget',
  { paramCode: 'billType', disabled: true },
];

/** Several at once: amounts and remarks are mended in their rows. */
const BATCH: FieldRow[] = [
  read('custName', '客户名称', 'Customer', { width: 220, ...apart }),
  read('singleFactorProtocolCode', '合同编号', 'Contract no.', { width: 100, ...apart }),
  read('term', '期次', 'Term', { width: 60, ...apart }),
  read('planCollectDate', '应收日期', 'Due', { width: 110, ...apart }),
  [
    'UnInvoiceMoney',
    '未申请金额',
    'Not applied for',
    'InputNumberWidget',
    { ...amount, disabled: true, width: 130, ...apart },
  ],
  [
    'applyInvoiceMoney',
    '申请金额',
    'Amount',
    'InputNumberWidget',
    { ...amount, must: true, editableInList: true, width: 140, ...apart },
  ],
  ['remark', '票据备注', 'Remark', 'InputWidget', { maxLength: 200, editableInList: true, width: 320, ...apart }],
];
/**
 * Builds the same form for invoices and receipts; the handler's name is the only difference. The
 * rows have to be there when the form opens, since noAddButton keeps the user from adding any.
 * SAVE is spread first so that the title and onClick given here replace its own.
 */
const batch = (onClick: string) =>
  form(
    [innerList('infoList', '申请明细', 'Applications', BATCH, {}, { noAddButton: true, hideOperationColumn: true })],
    [{ ...SAVE, btnName: '提交申请', enName: 'Apply', onClick }],
  );

/**
 * The names in braces are fields of the form billPrint, apart from lessor, so renaming a field
 * there means renaming it here. The percent sign is plain text after the rate: a taxRate of 13
 * reads 13%, so the rate has to be kept in percent and not as 0.13.
 */
const INVOICE = `
# 增值税发票
| 发票号码 | {ticketNum} | 开票日期 | {billDate} |
| 购买方 | {custName} | 纳税人识别号 | {taxIdentNum} |
| 销售方 | {lessor.name} | 税率 | {taxRate}% |
| 金额（元） | {numFormat(applyInvoiceMoney, 2)} | 大写 | {inCapitals(applyInvoiceMoney)} |
备注：{remark}
>> {lessor.name}
`;
/**
 * Printed with receiptNo, where the invoice takes ticketNum. The date at the foot is billDate and
 * not today's, so a receipt that is printed again later still bears the day it was issued.
 */
const RECEIPT = `
# 收据
编号：{receiptNo}
付款方：{custName}　合同：{singleFactorProtocolCode}
| 应收日期 | 金额（元） | 大写 |
|---|---:|---|
| {planCollectDate} | {numFormat(applyInvoiceMoney, 2)} | {inCapitals(applyInvoiceMoney)} |
备注：{remark}
>> {lessor.name}
>> {longDate(billDate)}
>> {%seal}
`;
/**
 * The loop opens in the first cell and closes in the last, so the one row is repeated for each
 * receipt in receiptList. The total is summed from that same list: receipts of 100 and 250 give
 * two rows and 350.00. The list's name has to match the key under lists where the template
 * receiptDownAll is made.
 */
const ALL_RECEIPTS = `
# 收据汇总
| 编号 | 客户 | 合同 | 开具日期 | 金额（元） |
|---|---|---|---|---:|
| {#receiptList}{receiptNo} | {custName} | {singleFactorProtocolCode} | {billDate} | {numFormat(applyInvoiceMoney, 2)}{/receiptList} |
合计：{numFormat(sumOf(receiptList, 'applyInvoiceMoney'), 2)}
>> {lessor.name}
>> {longDate(today)}
`;

/**
 * For a bill that isn't started from an amount due, so the kind, the customer and what it is for
 * are asked here. The kind starts as '00', an invoice; choosing '01', a receipt, hides the tax
 * rate. Picking a customer maps its uniqueId to customerId along with the name, so the bill refers
 * to the customer by id and not just by a name, and then runs customerTaxInfo.
 */
const HANDS: FieldRow[] = [
  [
    'makeInvoiceType',
    '票据类型',
    'Bill',
    'SelectParamWidget',
    { must: true, paramCode: 'makeInvoiceType', defaultValue: '00' },
  ],
  ['paymentType', '款项', 'For', 'SelectParamWidget', { must: true, paramCode: 'billedFor' }],
  [
    'custName',
    '客户名称',
    'Customer',
    'SelectSchemaWidget',
    {
      must: true,
      code: 'custBasicInfoQuery',
      serviceName: 'customer',
      mapValues: { customerId: 'uniqueId', custName: 'content.formData.custName' },
      linkCalc: [{ function: 'customerTaxInfo' }],
    },
  ],
  read('taxIdentNum', '纳税人识别号', 'Tax no.'),
  FORM_OF_INVOICE,
  [
    'taxRate',
    '税率（%）',
    'VAT rate (%)',
    'InputNumberWidget',
    { must: true, showExpression: "formData.makeInvoiceType === '00'" },
  ],
  APPLIED,
  REMARK,
];
/**
 * Drops two columns by the name at the head of each row and has neither buttons nor search fields.
 * The attachments of invoices and of receipts both use it.
 */
const someBills = list(
  BILL.filter(([name]) => !['custName', 'activationNoToInt'].includes(name)),
  { search: [], searchButtons: [] },
);

/** Those of an amount due: the ticked ones go back. */
const billsToTakeBack = (btnName: string, enName: string, onClick: string) =>
  innerList(
    'receiptList',
    '已开票据',
    'Bills',
    [
      read('ticketNum', '票据号码', 'Bill no.', { width: 150, ...apart }),
      read('billDate', '开具日期', 'Issued', { width: 110, ...apart }),
      [
        'applyInvoiceMoney',
        '票据金额',
        'Amount',
        'InputNumberWidget',
        { ...amount, disabled: true, width: 140, ...apart },
      ],
      ['stage', '状态', 'State', 'SelectParamWidget', { ...STAGE, disabled: true, width: 130, ...apart }],
      read('remark', '备注', 'Remark', { width: 300, ...apart }),
    ],
    { noAddButton: true, noRemoveButton: true },
    { hideOperationColumn: true, buttons: [{ btnName, enName, onClick, type: 'primary' }] },
  );

/** The record of an amount due shows more than the list of kept bills, which has the same template. */
const ofRecord = { showExpression: 'context.refData.isRecord' };
/**
 * Here billState has just two values, written out in enum. The field of the same name inside
 * invoicedList takes its codes from the parameter invoiceState, where '01' means applied for and
 * not invoiced, so the two mustn't be mixed up.
 */
const LISTED: FieldRow[] = [
  CUSTOMER,
  AGREEMENT,
  BILLED_FOR,
  shown('planCollectDate', '应收日期', 'Due', 110),
  money('planCollectAmount', '应收金额', 'Amount due', 130),
  money('principal', '本金', 'Principal', 130),
  money('interest', '利息', 'Interest', 120),
  money('VAT', '税额', 'VAT', 110),
  shown('billNo', '票据编号', 'Bill no.', 110),
  [
    'billState',
    '状态',
    'State',
    'SelectWidget',
    { isState: { 0: 'waiting', 1: 'good' }, ...at('billState', 100) },
    { enum: ['0', '1'], enumNames: [text(['未开票', 'Not invoiced']), text(['已开票', 'Invoiced'])] },
  ],
];
/**
 * Has two uses: it names the search fields of the list, and onlyInRecord reads it to tell which
 * fields stay as they are. Adding a name here therefore also makes that field show in both views,
 * unless it is billNo or billState.
 */
const LIST_SEARCH = ['custName', 'singleFactorProtocolCode', 'paymentType', 'billNo', 'billState'];
/**
 * The button's own showExpression takes the place of props.isAtWork, so marking bills as invoiced
 * depends on props.mayMark alone.
 */
const keptList = list(LISTED, {
  search: LIST_SEARCH,
  searchButtons: [SEARCH, RESET, EXPORT],
  buttons: [button('开票', 'Mark as invoiced', 'onSelectFinish', { type: 'primary', showExpression: 'props.mayMark' })],
});
/**
 * Only the properties are taken from this form, to be merged into the list's; whatever else form
 * returns is dropped.
 */
const ofRecords = form([
  readAmount('collectedAmount', '已收金额', 'Collected'),
  readAmount('billedSumAmount', '已开票金额', 'Invoiced'),
  readAmount('invoiceMoney', '待开票金额', 'Still to invoice'),
  code('invoiceState', '开票进度', 'Progress', 'invoiceState'),
  innerList(
    'invoicedList',
    '已开票据',
    'Bills',
    [
      read('ticketNum', '票据号码', 'Bill no.', { width: 150, ...apart }),
      read('billDate', '开具日期', 'Issued', { width: 120, ...apart }),
      ['invoiceMoney', '金额', 'Amount', 'InputNumberWidget', { ...amount, width: 140, ...apart }],
      ['billState', '状态', 'State', 'SelectParamWidget', { paramCode: 'invoiceState', width: 110, ...apart }],
      read('remark', '备注', 'Remark', { width: 300, ...apart }),
    ],
    {},
    { hideOperationColumn: true },
  ),
]).properties;
/**
 * Sorts the fields into three groups. Customer, contract and paymentType come back unchanged,
 * billNo and billState get the condition for the list, and the others, such as principal or
 * invoicedList, get the condition for a record.
 */
const onlyInRecord = (name: string, field: FieldSchema): FieldSchema => {
  // A field without a widget leaves both undefined instead of failing here.
  const { widgetName, uiConfig } = field.uiSchema?.uiWidget ?? {};
  // billNo and billState are search fields too, so they have to be excepted here or they would
  // never reach the condition below.
  if (LIST_SEARCH.includes(name) && name !== 'billNo' && name !== 'billState') return field;
  const showExpression =
    name === 'billNo' || name === 'billState' ? '!context.refData.isRecord' : ofRecord.showExpression;
  // Returns copies, so the schemas made by list and form stay untouched. The widget is rebuilt
  // from its name and uiConfig alone, and a showExpression that the field already had is replaced.
  return {
    ...field,
    uiSchema: { ...field.uiSchema, uiWidget: { widgetName, uiConfig: { ...uiConfig, showExpression } } },
  };
};
/**
 * Keeps everything else of the list and swaps its properties for the merged ones. The two sets
 * were numbered apart, so orderNum is given anew from 1 in merged order, the list's fields first.
 * If a name stood in both sets, the record's field would win but keep the list's place.
 */
const recordAndList = {
  ...keptList,
  properties: Object.fromEntries(
    Object.entries({ ...keptList.properties, ...ofRecords }).map(([name, field], at) => [
      name,
      { ...onlyInRecord(name, field), orderNum: at + 1 },
    ]),
  ),
};

/**
 * The last column holds no data of the payment: its enum has the single value '1', titled as the
 * action to adjust the remarks.
 */
const ACTIVATIONS: FieldRow[] = [
  CUSTOMER,
  AGREEMENT,
  shown('activationNo', '放款次数', 'Payment', 90),
  shown('adjustRemark', '备注调整', 'Added to remarks', 400),
  [
    'adjust',
    '操作',
    'Actions',
    'SelectWidget',
    at('adjust', 90),
    { enum: ['1'], enumNames: [text(['调整', 'Adjust'])] },
  ],
];

/**
 * Filled by way of the template invoiceQuery, so invoicedList, billedSumAmount and the others must
 * keep the names they have in LISTED and ofRecords. It shows the state of bills over time, which
 * is why it is dated today and not by a bill.
 */
const RECORD_OF_RECEIPTS = `
# 票据清单
客户：{custName}　合同：{singleFactorProtocolCode}
应收日期：{planCollectDate}　应收金额（元）：{numFormat(planCollectAmount, 2)}
| 票据号码 | 开具日期 | 状态 | 金额（元） |
|---|---|---|---:|
| {#invoicedList}{ticketNum} | {billDate} | {billState} | {numFormat(invoiceMoney, 2)}{/invoicedList} |
已开具合计：{numFormat(billedSumAmount, 2)}
>> {lessor.name}
>> {longDate(today)}
`;

/**
 * The templates refer to one another by their first argument: billPrint and invoiceQuery are named
 * as the form of the office templates, so they can't be renamed alone. The names invoice and
 * receiptBatchIssue are also the keys in documentValues.ts that give the printed files their
 * names. For invoiceManage, IMPORTED goes into the list and its names go to without, both from the
 * one array, so a column added there needs no second entry.
 */
export const examples = [
  template('invoiceQuery', ['票据登记', 'Kept bills'], 'bill_info', recordAndList, contract),
  template(
    'invoiceApp',
    ['票据', 'Bill'],
    'bill_info',
    form([
      read('custName', '客户名称', 'Customer'),
      read('billNo', '票据编号', 'Bill no.'),
      ['planCollectDate', '应收日期', 'Due', 'DateWidget', { disabled: true }],
      readAmount('planCollectAmount', '应收金额', 'Amount due'),
      readAmount('principal', '本金', 'Principal'),
      readAmount('interest', '利息', 'Interest'),
      readAmount('VAT', '税额', 'VAT'),
      REMARK,
    ]),
    contract,
  ),
  template(
    'invoiceNumber',
    ['登记发票号码', 'Enter the invoice'],
    'bill_info',
    form([['invoiceNo', '发票号码', 'Invoice no.', 'InputWidget', { must: true, maxLength: 20 }]]),
    contract,
  ),
  template(
    'billRemarkAdjust',
    ['发票备注调整', 'Remarks on bills'],
    'contract_loan_info',
    list(ACTIVATIONS, {
      search: ['custName', 'singleFactorProtocolCode'],
      searchButtons: [SEARCH, RESET, EXPORT],
      exportExcelConfig: { fileName: '发票备注调整', sheetTitle: '发票备注调整' },
    }),
    contract,
  ),
  template(
    'billRemarkAdjustPage',
    ['调整页面', 'Adjust'],
    'bill_remark_adjust',
    form([
      innerList('adjustList', '备注调整', 'Added to remarks', [
        [
          'paymentType',
          '款项',
          'For',
          'SelectParamWidget',
          { must: true, paramCode: 'billedFor', width: 160, ...apart },
        ],
        ['adjustRemark', '备注', 'Text', 'InputWidget', { must: true, maxLength: 100, width: 400, ...apart }],
      ]),
    ]),
    contract,
  ),
  officeTemplate('receipts', ['票据清单', 'List of bills'], RECORD_OF_RECEIPTS, {
    form: 'invoiceQuery',
    isFixed: true,
  }),
  template('handIssueBill', ['手工开具', 'Bill by hand'], 'bill_info', form(HANDS), contract),
  template(
    'invoiceRedFlush',
    ['发票红冲/作废', 'Take invoices back'],
    'bill_info',
    form([billsToTakeBack('红冲/作废', 'Take back', 'saveInvoiceRedFlush')], []),
    contract,
  ),
  template('invoiceDetailAttachment', ['发票附件', 'Invoices'], 'bill_info', someBills, contract),
  template('billAttachment', ['票据附件', 'Receipts'], 'bill_info', someBills, contract),
  template(
    'receiptRedFlush',
    ['收据作废', 'Void receipts'],
    'bill_info',
    form(
      [
        ['reason', '作废原因', 'Reason', 'TextAreaWidget', { must: true, colspan: 12, maxLength: 200 }],
        billsToTakeBack('作废', 'Void', 'saveReceiptRedFlush'),
      ],
      [],
    ),
    contract,
  ),
  officeTemplate('invoice', ['增值税发票', 'VAT invoice'], INVOICE, { form: 'billPrint', isFixed: true }),
  officeTemplate('receiptBatchIssue', ['收据', 'Receipt'], RECEIPT, { form: 'billPrint', isFixed: true }),
  officeTemplate('receiptDownAll', ['收据汇总', 'Receipts'], ALL_RECEIPTS, {
    form: 'billPrint',
    isFixed: true,
    lists: { receiptList: { form: 'billPrint', by: 'request' } },
  }),
  template(
    'billPrint',
    ['票据', 'Bill'],
    'bill_info',
    form(
      [
        ...RECEIVER,
        read('ticketNum', '票据号码', 'Bill no.'),
        read('receiptNo', '收据编号', 'Receipt no.'),
        read('billDate', '开具日期', 'Issued'),
        read('taxRate', '税率', 'VAT rate'),
        readAmount('applyInvoiceMoney', '票据金额', 'Amount'),
        read('remark', '票据备注', 'Remark'),
      ],
      [],
    ),
    contract,
  ),
  template(
    'InvoiceApply',
    ['发票申请', 'Invoice'],
    'bill_info',
    form(
      [...RECEIVER, ...ISSUED, FORM_OF_INVOICE, APPLIED, REMARK],
      [{ ...SAVE, btnName: '提交申请', enName: 'Apply' }],
    ),
    contract,
  ),
  template(
    'ReceiptApply',
    ['收据申请', 'Receipt'],
    'bill_info',
    form(
      [...RECEIVER, APPLIED, REMARK],
      [
        {
          btnName: '提交并发送邮件',
          enName: 'Apply and mail',
          onClick: 'mailOrDown',
          showExpression: '!props.readonlyPage',
        },
        { ...SAVE, btnName: '提交申请', enName: 'Apply' },
      ],
    ),
    contract,
  ),
  template('batchInvoiceApply', ['批量发票申请', 'Invoices'], 'bill_info', batch('saveBatchInvoice'), contract),
  template('batchReceiptApply', ['批量收据申请', 'Receipts'], 'bill_info', batch('saveBatchReceipt'), contract),
  template(
    'invoiceManage',
    ['开票管理', 'Billing'],
    'account_receivable',
    without(
      list([...DUES, ...IMPORTED], {
        search: SEARCHED,
        searchButtons: [SEARCH, RESET, EXPORT],
        totalUpFields: ['planCollectAmount', 'UnInvoiceMoneyBillApply'],
        buttons: [
          button('手工开具', 'Bill by hand', 'issueByHand', FINANCE),
          button('导入', 'Import', 'doImportExcel', FINANCE),
          button('申请开票', 'Ask for invoicing', 'onApplyInvoice'),
          button('提交开票', 'Hand in', 'onSubmitInvoice'),
          button('批量开收据', 'Receipts', 'applyReceipts'),
          button('批量开发票', 'Invoices', 'applyInvoices', { type: 'primary' }),
        ],
      }),
      ...IMPORTED.map(([name]) => name),
    ),
    contract,
  ),
  template(
    'invoiceQueryNew',
    ['开票查询', 'Billing state'],
    'account_receivable',
    list([...DUES, shown('ticketNumAll', '票据号码', 'Bill nos.', 160)], {
      search: SEARCHED,
      searchButtons: [SEARCH, RESET, EXPORT],
      totalUpFields: ['planCollectAmount'],
    }),
    contract,
  ),
  template(
    'relateAccountReceivable',
    ['关联应收款', 'What the bill is for'],
    'account_receivable',
    list(
      DUES.filter(([name]) => name !== 'invoiceState'),
      { search: SEARCHED.slice(0, 3), searchButtons: [SEARCH, RESET] },
    ),
    contract,
  ),
  template('invoiceDetailManage', ['票据明细', 'Bills'], 'bill_info', bills, contract),
  template('invoiceDetailManageOn', '票据明细', 'bill_info', bills, contract),
];
