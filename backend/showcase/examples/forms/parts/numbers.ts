/** A record that gets a number of every kind when it is stored first: to try the generators by hand. */
import { type FieldRow, fields, SAVE, together } from '@backend/exampleData/templates';

/**
 * A finished address, unlike the template that follows: counter('000') ends in
 * moduleCode=exampleNumbers&pattern=000. Its callers share one module code and differ only in the
 * pattern.
 */
const counter = (pattern: string) => `/api/param/serialNumber?moduleCode=exampleNumbers&pattern=${pattern}`;
/** A template of an address; serials that were given back are used up first. */
const ownCounter = (name: string) => `\`/api/param/serialNumber?moduleCode=example${name}\${year}&pattern=000\``;

/**
 * Inputs that the rules below can draw on: area and segment are named in their params, so those
 * names must stay in step. visitNo is an ordinary input rather than a read-only field, so that a
 * number can be typed before the first save.
 */
const SOURCES: FieldRow[] = [
  ['area', '区域代码', 'Region', 'InputWidget', { must: true, defaultValue: 'NJ' }],
  [
    'segment',
    '业务领域',
    'Business field',
    'SelectWidget',
    { defaultValue: '1' },
    { enum: ['0', '1', '2'], enumNames: ['工业', '医疗', '能源'] },
  ],
  [
    'businessType',
    '业务类型',
    'Business',
    'RadioWidget',
    { defaultValue: '1' },
    { enum: ['0', '1'], enumNames: ['租赁', '保理'] },
  ],
  [
    'makeInvoiceType',
    '开具类型',
    'Kind of bill',
    'RadioWidget',
    { defaultValue: '00' },
    { enum: ['00', '01'], enumNames: ['发票', '收据'] },
  ],
  ['postingDate', '记账日期', 'Posting date', 'DateWidget', { must: true }],
  ['visitNo', '拜访编号（可自填）', 'Visit no. (may be typed)'],
];

/**
 * Params may be left out, and an empty Chinese title means that the field gets no read-only row of
 * its own.
 */
type NumberRow = readonly [rule: string, field: string, chinese: string, english: string, params?: object];

/**
 * The templates are expressions kept as text, to be worked out when a number is made. With the
 * texts 2024, 03 and 001 for year, month and serial, the voucher template gives 2024-03-001 and
 * the plan template P2024-001. The plan's is quoted plainly around its backticks, so loading this
 * module doesn't try to fill in year.
 */
const NUMBERS: readonly NumberRow[] = [
  ['generateCustomerNo', 'customerNo', '客户编号', 'Customer no.', { prefix: 'ZL', url: counter('000000') }],
  [
    'generateLoanNum',
    'loanNo',
    '放款编号',
    'Loan no.',
    { prefix: '$area', beforeNum: '$segment', url: counter('000') },
  ],
  ['generateArchiveNum', 'archiveNo', '档案编号', 'Archive no.', { prefix: 'DA', url: counter('000') }],
  ['autoConferNum', 'meetingNo', '会议编号', 'Meeting no.', { prefix: 'month', suffix: '号', url: counter('00') }],
  ['contractCode', 'ContractCode', '合同编号', 'Contract no.', { url: counter('0000') }],
  ['LabelNumber', 'labelNo', '标签编号', 'Label no.', { url: counter('000') }],
  ['repaymentNumber', 'scheduleNo', '还款结构编号', 'Schedule no.', { url: counter('000') }],
  ['generateWithTemplate', 'visitNo', '', '', { template: "'V'+day+serial", url: ownCounter('Visit') }],
  [
    'generateWithTemplateAndCheckExist',
    'planNo',
    '计划编号',
    'Plan no.',
    { template: '`P${ year }-${serial}`', url: ownCounter('Plan'), collectionName: 'example_number' },
  ],
  [
    'generateDocumentNo',
    'voucherNo',
    '凭证编号',
    'Voucher no.',
    { template: "year+'-'+month+'-'+serial", url: ownCounter('Voucher') },
  ],
  ['processNum', 'processNo', '流程编号', 'Process no.', { template: "'LC'+year+serial", url: counter('0000') }],
  [
    'manufacturer/manufacturerPlanCode',
    'departmentNo',
    '部门计划编号',
    'Department plan no.',
    { template: "departmentId+'-'+month+serial", url: counter('000') },
  ],
  [
    'financingContractCode',
    'financingNo',
    '融资合同编号',
    'Financing contract no.',
    { codeFieldName: 'area', template: "code+year+'-'+serial" },
  ],
  ['autoGenerateManualInvoice', 'invoiceNo', '发票号', 'Invoice no.'],
];

/**
 * Drops visitNo, whose titles are empty because it already stands among the sources; a second row
 * would declare the same field twice.
 */
const shown = NUMBERS.filter(([, , chinese]) => chinese).map(
  ([, field, chinese, english]): FieldRow => [field, chinese, english, 'DisplayWidget'],
);

/**
 * Each row of the table becomes a rule for creation, with its field name put into the params. The
 * last row has none, so its entry holds the function alone and invoiceNo isn't passed on.
 * receiptNo and limitCode are added by hand, as the table has no row for them. The limit rule
 * carries its settings beside the function, not in params, and pairs them by their last digit: ED
 * with 0000, LS with 000. Its address stands in plain quotes, so the placeholders survive as text.
 */
export const numberSchema = {
  type: 'object' as const,
  ...together(
    fields(SOURCES, { group: ['编号依据', 'What they follow from'] }),
    fields(
      [
        ...shown,
        ['receiptNo', '收据号', 'Receipt no.', 'DisplayWidget'],
        ['limitCode', '额度编号', 'Limit no.', 'DisplayWidget'],
      ],
      {
        group: ['保存后生成的编号', 'Numbers after the first save'],
      },
    ),
  ),
  beforeCreate: NUMBERS.map(([rule, fieldName, , , params]) => ({
    function: rule,
    ...(params && { params: { fieldName, ...params } }),
  })),
  beforeSave: [
    {
      function: 'checkLimitCode',
      limitType0: 'ED',
      limitTypePattern0: '0000',
      limitType1: 'LS',
      limitTypePattern1: '000',
      url: '/api/param/serialNumber?moduleCode=example${limitTypeValue}&pattern=${limitTypePattern}',
    },
  ],
  buttons: [SAVE],
};
