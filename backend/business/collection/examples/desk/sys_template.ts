/** What collectors work with: whom to call, and what was said. */
import {
  apart,
  at,
  count,
  EXPORT,
  type FieldRow,
  form,
  late,
  list,
  money,
  officeTemplate,
  RESET,
  SAVE,
  SEARCH,
  shown,
  template,
  wide,
  without,
} from '@backend/exampleData/templates';
import { CHARGES, COLLECTOR, CUSTOMER, date, LATE, NUMBER, person } from '../parts/columns';

/**
 * For the templates that deal with contacts. The lists of customers, projects and loans give
 * 'payment' alone.
 */
const customer = { serviceName: 'customer', category: 'payment' };
/**
 * Spread into fields that the collector reads but does not fill in.
 */
const fixed = { disabled: true };

/**
 * Heads both forms for a contact. How late the customer was is stored with the contact, so an old
 * note still shows the amount of its own day.
 */
const ABOUT: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { ...fixed, isDefaultSearchLabel: true }],
  ['custId', '客户编号', 'Customer no.', 'InputWidget', fixed],
  ...late(
    'overdueMaxDay',
    ['overdueMaxDay', '逾期天数', 'Days late', 'InputNumberWidget', { ...fixed, precision: 0 }],
    ['overdueAmount', '逾期金额', 'Late', 'InputNumberWidget', { ...fixed, precision: 2 }],
  ),
];
/**
 * Neither field is required: a letter or a lawsuit can be noted without anybody having been talked
 * to.
 */
const CALLED: FieldRow[] = [
  ['contactPerson', '联系人', 'Talked to', 'InputWidget', { maxLength: 50 }],
  ['contactPhone', '联系电话', 'Telephone', 'InputWidget', { maxLength: 50 }],
];
/**
 * The order counts: the fields are taken apart by position below, so a new one in between would
 * shift the names. The date starts as today and is set against later days by the operator; the
 * backend refuses a later date as well, with 422.
 */
const SAID: FieldRow[] = [
  [
    'traceDate',
    '联系日期',
    'On',
    'DateWidget',
    { must: true, defaultDate: '$:dayjs()', disableValues: '$:dayjs()', operator: '>', width: 110, ...apart },
  ],
  [
    'collectionMethod',
    '催收方式',
    'How',
    'SelectParamWidget',
    { must: true, paramCode: 'collectionMethod', defaultValue: '1', width: 100, ...apart },
  ],
  [
    'traceType',
    '跟进结果',
    'Outcome',
    'SelectParamWidget',
    { must: true, paramCode: 'traceType', width: 120, ...apart },
  ],
  ['nextTraceDate', '下次跟进', 'Next on', 'DateWidget', { width: 110, ...apart }],
  ['traceDetails', '跟进内容', 'What was said', 'TextAreaWidget', { ...wide, must: true, ...apart }],
];
/**
 * Closes both forms. The kind of report starts as '1', which stands for customers outside health
 * care.
 */
const REPORT: FieldRow[] = [
  [
    'collectionReportType',
    '报告类型',
    'Report',
    'SelectParamWidget',
    { paramCode: 'collectionReportType', defaultValue: '1' },
  ],
  ['fileUploadId', '附件', 'Files', 'FileUploadWidget', { colspan: 12 }],
];
/**
 * onClick is the name of an action, given as text. The button stands before SAVE in the form for a
 * new contact; the edit form names no buttons of its own.
 */
const VISIT_REPORT = { btnName: '催收报告', enName: 'Visit report', onClick: 'downloadVisitReport' };

/** The same fields as columns: a search begins without what a new record begins with. */
const column = ([name, chinese, english, widget, { paramCode } = {}]: FieldRow, width: number): FieldRow => [
  name,
  chinese,
  english,
  widget === 'TextAreaWidget' ? 'InputWidget' : widget,
  { ...(paramCode !== undefined && { paramCode }), width, ...apart },
];
/**
 * The cast promises five fields in just this order, and the compiler does not check it against
 * SAID.
 */
const [ON, HOW, OUTCOME, NEXT, WORDS] = SAID as [FieldRow, FieldRow, FieldRow, FieldRow, FieldRow];
/**
 * The outcome and the words come before the method here, unlike in the form. The list for phones
 * takes the first four, so moving a column changes that list too. As an example of column, the
 * method keeps its paramCode but loses its default '1', and becomes 90 wide instead of 100.
 */
const NOTED: FieldRow[] = [
  column(ON, 110),
  column(OUTCOME, 120),
  column(WORDS, 400),
  column(HOW, 90),
  column(NEXT, 110),
  ['contactPerson', '联系人', 'Talked to', 'InputWidget', { width: 90, ...apart }],
  ['overdueAmount', '当时逾期金额', 'Late then', 'InputNumberWidget', { precision: 2, width: 130, ...apart }],
  [
    'traceCreator',
    '记录人',
    'Noted by',
    'RbacUserSelectWidget',
    { displayFun: 'getUserNameByUserId', width: 90, ...apart },
  ],
];

/** Only marks the day. */
const DUE = 'followUpDays';
/**
 * The schedule takes the first two entries, the last contact and its words, and puts the next date
 * in front itself. New columns therefore belong after these two.
 */
const LAST = [
  date('traceDate', '最近联系', 'Last contact'),
  shown('traceDetails', '最近跟进内容', 'What was said last', 225),
  ...late(DUE, date('nextTraceDate', '下次跟进', 'Next on')),
  count(DUE, '应跟进天数', 'Days since then'),
];

/** A button of the desk goes on with the customer that is ticked. */
const goesOn = (btnName: string, enName: string, onClick: string, showExpression?: string) => ({
  btnName,
  enName,
  onClick,
  ...(showExpression && { showExpression }),
});
/**
 * Kept as text because it is joined into a longer condition and handed to the buttons as their
 * showExpression.
 */
const COLLECTS = "hasRole('Collector')";
/** These processes begin with forms for a desk. */
const AT_DESK = `${COLLECTS} && !props.refData.isOnPhone`;

/**
 * The stock from which both sheets choose by name: a column has to stand here before either can
 * show it. workSheet is in neither selection, as it is the switch between the two, and begins with
 * '0', the summary.
 */
const SHEET: FieldRow[] = [
  [
    'workSheet',
    '工作表',
    'Sheet',
    'SelectParamWidget',
    { paramCode: 'workSheet', defaultValue: '0', isNoCondition: true },
  ],
  NUMBER,
  [
    'customerName_CN',
    '客户中文名称',
    'Customer',
    'InputWidget',
    { isDefaultSearchLabel: true, ...at('customerName_CN') },
  ],
  ...LATE,
  CHARGES,
  money('outstandingAmount', '未还总额', 'Still to pay', 130),
  money('remainingAmount', '剩余本金', 'Principal left', 130),
  date('lastPaymentDate', '最近还款日', 'Last paid'),
  COLLECTOR,
  person('sales', '客户经理', 'Manager'),
  shown('contractCode', '合同编号', 'Contract no.', 115),
  count('term', '期次', 'Term', 70),
  date('planCollectDate', '计划收款日', 'Due'),
];
/**
 * The columns appear in the order of these names, not in that of SHEET.
 */
const OF_SUMMARY = [
  'bPNo',
  'customerName_CN',
  'maxArrear',
  'overdueAmount',
  'unpaidLPCSum',
  'outstandingAmount',
  'remainingAmount',
  'lastPaymentDate',
  'collector',
  'sales',
];
/**
 * Goes down to the single term of a contract, so the contract, the term and its due date take the
 * place of the customer's totals.
 */
const OF_DETAILS = [
  'customerName_CN',
  'contractCode',
  'term',
  'planCollectDate',
  'maxArrear',
  'overdueAmount',
  'unpaidLPCSum',
  'collector',
];

/** One template for both sheets, between which the screen switches. */
function worksheet() {
  // Built once with all the columns, so that the search fields are ready before the columns are
  // divided.
  const schema = list(SHEET, { search: ['workSheet', 'customerName_CN', 'collector'] });
  const { displayColumns = {} } = schema.listSchema ?? {};
  // A name that SHEET does not have gives an empty column instead of an error, so check the
  // spelling when a name changes.
  const columns = (names: readonly string[]) =>
    Object.fromEntries(names.map((name) => [name, displayColumns[name] ?? {}]));
  // Both selections share the column objects: a change to one in place would show in the other.
  const [summary, details] = [columns(OF_SUMMARY), columns(OF_DETAILS)];
  // displayColumns is what the screen begins with, the summary, in keeping with the default '0' of
  // workSheet. The numbered sets run one ahead of those codes: 1 belongs to '0' and 2 to '1'. Each
  // sheet exports the same columns that it shows.
  return {
    ...schema,
    listSchema: {
      ...schema.listSchema,
      displayColumns: summary,
      ...{ displayColumns1: summary, exportDisplayColumns1: summary },
      ...{ displayColumns2: details, exportDisplayColumns2: details },
    },
  };
}

/**
 * Only the title is put in at once. The names in braces have no dollar sign and so stay in the
 * text, to be replaced by the fields of the contact when a report is made.
 */
const REPORT_TEXT = (title: string) => `# ${title}
客户：{custName}（{custId}）
联系日期：{traceDate}　　方式：{collectionMethod}　　结果：{traceType}
逾期天数：{overdueMaxDay}　　逾期金额：{overdueAmount}元
联系人：{contactPerson}　{contactPhone}
## 跟进内容
{traceDetails}
下次跟进：{nextTraceDate}
记录人：{traceCreator}　　{today}
`;

/**
 * A new contact and an existing one have forms with the same fields, and the example records are
 * stored under collectionDetailEdit. The history of a customer matches uniqueId and shows the
 * latest day first; of two contacts on one day, the one created later comes first. On the desk,
 * the history is open to whoever sees the page, noting a call and the plan need a collector, and
 * the other buttons also need a screen that is not a phone. DUE serves to mark the follow-up date
 * and is taken out of both lists of customers that use it.
 */
export const examples = [
  template(
    'collectionDetailAdd',
    ['催收记录', 'Contacts'],
    'collection_detail',
    form([...ABOUT, ...CALLED, ...SAID, ...REPORT], [VISIT_REPORT, SAVE]),
    customer,
  ),
  template(
    'collectionDetailEdit',
    ['催收记录', 'Contacts'],
    'collection_detail',
    form([...ABOUT, ...CALLED, ...SAID, ...REPORT]),
    customer,
  ),
  template(
    'collectionDetail',
    '催收记录',
    'collection_detail',
    list(NOTED, {
      search: ['traceDate', 'collectionMethod', 'traceType'],
      searchButtons: [SEARCH, RESET, EXPORT],
      command: JSON.stringify([
        { $match: { 'content.formData.uniqueId': '$$:props.refData.custId' } },
        { $sort: { 'content.formData.traceDate': -1, createdTime: -1 } },
      ]),
    }),
    customer,
  ),
  template(
    'collectionDetail_APP',
    '催收记录',
    'collection_detail',
    list(
      [
        ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...apart }],
        ...NOTED.slice(0, 4),
      ],
      { search: ['custName', 'traceDate'] },
    ),
    customer,
  ),
  template(
    'collectionDetailQuery',
    ['催收明细查询', 'Collection records'],
    'customer_basic_info_res',
    without(list([CUSTOMER, ...LATE, ...LAST, COLLECTOR], { search: ['custName', 'collector'] }), DUE),
    'payment',
  ),
  template(
    'collectionWorksheet',
    ['催收工作表', 'Collection worksheet'],
    'customer_basic_info_res',
    worksheet(),
    'payment',
  ),
  template(
    'collectionDesk',
    ['催收工作台', 'Whom to call'],
    'customer_basic_info_res',
    without(
      list([CUSTOMER, ...LATE, CHARGES, ...LAST, COLLECTOR], {
        search: ['custName', 'collector', 'nextTraceDate'],
        searchButtons: [SEARCH, RESET],
        buttons: [
          { ...goesOn('登记催收', 'Note a call', 'noteContact', COLLECTS), type: 'primary' },
          goesOn('催收历史', 'History', 'showContacts'),
          goesOn('催收方案', 'Plan', 'showPlan', COLLECTS),
          goesOn('发函', 'Letters', 'askForLetters', AT_DESK),
          goesOn('移交', 'Hand over', 'handOver', AT_DESK),
          goesOn('减免逾期费', 'Waive charges', 'waive', AT_DESK),
          goesOn('起诉', 'Sue', 'sue', AT_DESK),
        ],
        hideOperationColumn: true,
      }),
      DUE,
    ),
    'payment',
  ),
  template(
    'collectionScheduleQuery',
    ['催收计划查询', 'What comes next'],
    'collection_detail',
    list([date('nextTraceDate', '下次跟进', 'Next on'), CUSTOMER, ...LATE, ...LAST.slice(0, 2), COLLECTOR], {
      search: ['custName', 'nextTraceDate', 'collector'],
    }),
    'payment',
  ),
  template(
    'yqxmqkTjQuery',
    ['逾期项目统计', 'Overdue projects'],
    'project_basic_info_res',
    list(
      [
        CUSTOMER,
        shown('projectNo', '项目编号', 'Project no.', 100),
        shown('contractCode', '合同编号', 'Contract no.', 115),
        count('terms', '逾期期数', 'Late terms', 100),
        ...LATE,
        CHARGES,
        money('outstandingAmount', '未还总额', 'Still to pay', 130),
        COLLECTOR,
      ],
      { search: ['custName', 'projectNo', 'contractCode'] },
    ),
    'payment',
  ),
  template(
    'postLoanManagement',
    ['贷后管理', 'After the payout'],
    'contract_loan_info_res',
    list(
      [
        CUSTOMER,
        shown('loanNum', '借据编号', 'Loan no.', 90),
        shown('contractCode', '合同编号', 'Contract no.', 115),
        money('loanAmount', '放款金额', 'Paid out', 125),
        money('remainingAmount', '剩余本金', 'Principal left', 125),
        ...LATE,
        date('nextDate', '下次还款日', 'Next payment', 120),
        date('lastCheckDate', '最近检查', 'Last check'),
        person('sales', '客户经理', 'Manager'),
      ],
      { search: ['custName', 'loanNum', 'contractCode'], noRemoveButton: true },
    ),
    'payment',
  ),
  officeTemplate('CollectionVisitReport', ['催收报告', 'Visit report'], REPORT_TEXT('催收报告'), {
    form: 'collectionDetailEdit',
  }),
  officeTemplate(
    'CollectionVisitReportForH',
    ['催收报告（医疗）', 'Visit report (health care)'],
    REPORT_TEXT('催收报告（医疗客户）'),
    { form: 'collectionDetailEdit' },
  ),
];
