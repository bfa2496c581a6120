/** Templates of financial reports: the forms above sheets and suites, and the lists of them. */
import {
  ADD,
  apart,
  EXPORT,
  type FieldRow,
  form,
  innerList,
  list,
  RESET,
  SEARCH,
  template,
  YES_OR_NO,
} from '@backend/exampleData/templates';
import { type Title, text } from '@backend/server/texts';

/**
 * Goes with the templates of sheets, suites and customers' reports. Those of key figures and
 * subject mapping do without it.
 */
const customer = { serviceName: 'customer' };
/**
 * Values and their names become two lists that belong together by position. The keys come out as
 * text, so a choice written as 1 has the value '1'.
 */
const choice = (items: Readonly<Record<string, Title>>) => ({
  enum: Object.keys(items),
  enumNames: Object.values(items).map(text),
});

/**
 * Shows the two column fields only once a source of opening figures is chosen: with 'none', or
 * before any choice, both stay hidden. The values stand in plain text, so they must change
 * together with the keys offered under openingFrom.
 */
const OPENS = "rootFormData.openingFrom == 'yearEnd' || rootFormData.openingFrom == 'samePeriod'";
/**
 * A row gives the field, its Chinese and English titles, the widget, its settings and, for radio
 * buttons, the choices. An analysis sheet, with analysis at '1', is not asked where its opening
 * figures come from. The column letters are hints in an empty field, not defaults.
 */
const SHEET: FieldRow[] = [
  ['name', '名称', 'Name', 'InputWidget', { must: true }],
  ['analysis', '分析表', 'Analysis sheet', 'RadioWidget', {}, YES_OR_NO],
  ['needUnit', '导出时注明单位', 'Says its unit when exported', 'RadioWidget', {}, YES_OR_NO],
  [
    'openingFrom',
    '期初数取自',
    'Opening figures come from',
    'RadioWidget',
    { showExpression: "rootFormData.analysis != '1'" },
    choice({
      none: ['不结转', 'Nowhere'],
      yearEnd: ['上年年报', 'Last year’s end'],
      samePeriod: ['上年同期', 'The same period a year ago'],
    }),
  ],
  ['openingColumn', '期初列', 'Opening column', 'InputWidget', { showExpression: OPENS, placeholder: 'C' }],
  ['closingColumn', '取数列', 'Taken from column', 'InputWidget', { showExpression: OPENS, placeholder: 'B' }],
];

/**
 * One row per equation, with the same three keys as the checks of the example suites: sheet 1,
 * 'B53=B93' and the message. None of the three may be left empty.
 */
const CHECK: FieldRow[] = [
  ['sheet', '报表页序号', 'Sheet no.', 'InputNumberWidget', { must: true, width: 110 }],
  ['equation', '等式', 'Equation', 'InputWidget', { must: true, placeholder: 'B53=B93', width: 220 }],
  ['message', '不符时提示', 'Said when it fails', 'InputWidget', { must: true }],
];

/**
 * Only the names and the checks are form fields. The panes with the sheets lie beside formData in
 * the content of a suite, so they have no row here.
 */
const TEMPLATE_SUITE: FieldRow[] = [
  ['name', '模板名称', 'Template', 'InputWidget', { must: true }],
  ['displayName', '报表类型', 'Kind of statements', 'InputWidget', { must: true }],
  innerList('checks', '发布时校验', 'Checked at each release', CHECK),
];

/**
 * The choices for reportIssue come from the parameter whose code is the chosen reportPeriod, so
 * the field waits for a period and stays hidden for 'year', which has no parts. The codes of unit
 * do not follow size: '2' is ten thousand yuan and '3' is one thousand, so they must be looked up,
 * not compared. Note that year holds the reporting day, while the year itself is reportIssueYear.
 */
const SUITE: FieldRow[] = [
  ['name', '财报名称', 'Report', 'InputWidget', { must: true }],
  ['reportPeriod', '报表周期', 'Period', 'SelectParamWidget', { paramCode: 'ReportPeriod', must: true }],
  ['reportIssueYear', '报表年度', 'Year', 'DateWidget', { must: true, timeType: 'year' }],
  [
    'reportIssue',
    '期次',
    'Part of the year',
    'SelectParamWidget',
    {
      paramCode: '$rootFormData.reportPeriod',
      must: true,
      showExpression: "rootFormData.reportPeriod && rootFormData.reportPeriod != 'year'",
    },
  ],
  ['reportProperties', '报表性质', 'Nature', 'SelectParamWidget', { paramCode: 'ReportNature', must: true }],
  ['year', '报表日', 'As of', 'InputWidget', { must: true }],
  [
    'unit',
    '金额单位',
    'Unit',
    'RadioWidget',
    { must: true },
    choice({ 1: ['元', 'yuan'], 3: ['千元', 'thousand yuan'], 2: ['万元', 'ten thousand yuan'] }),
  ],
  ['auditOpinion', '审计意见', 'Audit opinion', 'SelectParamWidget', { paramCode: 'auditOpinion' }],
  ['isBeginPeriod', '结转期初数', 'Carry forward', 'RadioWidget', {}, YES_OR_NO],
];

/**
 * Serves the lists of both suites and sheets, which works because both forms have a name.
 */
const TEMPLATE_COLUMNS: FieldRow[] = [['name', '模板名称', 'Template', 'InputWidget', { isDefaultSearchLabel: true }]];
const SUITE_COLUMNS: FieldRow[] = [
  ['displayName', '财报名称', 'Report', 'InputWidget', { width: 300, ...apart }],
  ['year', '报表日', 'As of', 'InputWidget', { width: 150, ...apart }],
];

/**
 * Common to the six money columns of the key figures, so that they show the same decimals and
 * width.
 */
const AMOUNT = { precision: 2, width: 150, ...apart };
/**
 * The query custOperationQuery over the same collection puts custName and reportIssueYear into
 * formData. The customer's name is looked up there, not kept with the report.
 */
const OPERATIONS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true }],
  ['reportIssueYear', '报表期间', 'Period', 'InputWidget', { width: 100, ...apart }],
  ['totalAssets', '资产总计', 'Total assets', 'InputNumberWidget', AMOUNT],
  ['totalLiabilities', '负债合计', 'Total liabilities', 'InputNumberWidget', AMOUNT],
  ['ownershipInterest', '所有者权益', 'Equity', 'InputNumberWidget', AMOUNT],
  ['operatingReceipt', '营业收入', 'Revenue', 'InputNumberWidget', AMOUNT],
  ['operatingProfit', '营业利润', 'Operating profit', 'InputNumberWidget', AMOUNT],
  ['financialCost', '财务费用', 'Financial expenses', 'InputNumberWidget', AMOUNT],
];

/**
 * Both the list and the form of the mapping are made from these rows, so a changed setting reaches
 * both.
 */
const MAPPING: FieldRow[] = [
  ['sourceSubject', '客户科目', 'Subject of the customer', 'InputWidget', { must: true, isDefaultSearchLabel: true }],
  ['sheet', '报表页', 'Sheet', 'InputWidget', { must: true, width: 180, ...apart }],
  ['subject', '模板科目', 'Subject of the template', 'InputWidget', { must: true, width: 280, ...apart }],
];
/**
 * Only the mapping list has this button. Its handler is named by text, so a renamed handler must
 * be changed here too.
 */
const IMPORT = { btnName: '导入', enName: 'Import', onClick: 'doImportExcel' };

/**
 * Each entry ties a key and its titles to a collection and a layout; a list and a form over one
 * collection are separate entries. Example records name FinancialReportTemplate and
 * FinancialReportTemplateSuite as their schemaUniqueCode, so these keys cannot change alone. The
 * list of a customer's reports has neither search fields nor search buttons.
 */
export const examples = [
  template(
    'custOperationQuery',
    ['客户经营数据', 'Key figures'],
    'financialReportInstanceSuite',
    list(OPERATIONS, { search: ['custName'] }),
  ),
  template(
    'FinancialReportMapping',
    ['财报科目映射', 'Subject mapping'],
    'financial_report_mapping',
    list(MAPPING, { search: ['sourceSubject', 'sheet'], searchButtons: [SEARCH, RESET, EXPORT, IMPORT] }),
  ),
  template('FinancialReportMappingInfo', '财报科目映射', 'financial_report_mapping', form(MAPPING, [])),
  template('FinancialReportTemplate', ['报表页', 'Report sheet'], 'financialReportTemplate', form(SHEET, []), customer),
  template(
    'FinancialReportTemplateSuite',
    ['财报模板', 'Report templates'],
    'financialReportTemplateSuite',
    form(TEMPLATE_SUITE, []),
    customer,
  ),
  template(
    'FinancialReportTemplateSuiteQuery',
    ['财报模板', 'Report templates'],
    'financialReportTemplateSuite',
    list(TEMPLATE_COLUMNS, { search: ['name'], searchButtons: [SEARCH, RESET], buttons: [ADD] }),
    customer,
  ),
  template(
    'financialReportTemplateQuery',
    ['报表页模板', 'Sheet templates'],
    'financialReportTemplate',
    list(TEMPLATE_COLUMNS, { search: ['name'], searchButtons: [SEARCH, RESET], buttons: [ADD] }),
    customer,
  ),
  template(
    'FinancialReportInstanceSuite',
    ['财务报表', 'Financial reports'],
    'financialReportInstanceSuite',
    form(SUITE, []),
    customer,
  ),
  template(
    'financialReportInstanceSuiteList',
    ['财务报表', 'Financial reports'],
    'financialReportInstanceSuite',
    list(SUITE_COLUMNS, { search: [], searchButtons: [] }),
    customer,
  ),
];
