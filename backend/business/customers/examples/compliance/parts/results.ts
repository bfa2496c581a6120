/** What the compliance checks of customers have found, and from when on they are held up. */
import {
  apart,
  type FieldRow,
  form,
  innerList,
  list,
  RESET,
  SEARCH,
  sublist,
  template,
} from '@backend/exampleData/templates';

/**
 * For the long remarks, which share one width and one limit of length.
 */
const text = { colspan: 12, maxLength: 1000 };
const yesOrNo = { paramCode: 'custYesNo', width: 110, ...apart };

/**
 * Each row gives the field's name, its Chinese and English labels, the widget and options. The
 * order counts beyond the form: CHECKED takes the first four rows by position, so a row put in
 * among them would push disCompliance out of the lists.
 */
const RESULT: FieldRow[] = [
  ['checkDate', '检查日期', 'Checked on', 'DateWidget', { must: true, defaultDate: '$:dayjs()', width: 120, ...apart }],
  ['ARGUSResult', '名单命中', 'On a list', 'SelectParamWidget', { must: true, ...yesOrNo }],
  ['itslawResult', '涉诉命中', 'In court', 'SelectParamWidget', { must: true, ...yesOrNo }],
  ['disCompliance', '合规不通过', 'Objected to', 'SelectParamWidget', { must: true, ...yesOrNo }],
  ['AResultDes', '名单说明', 'About the list', 'TextAreaWidget', text],
  ['IResultDes', '涉诉说明', 'About the case', 'TextAreaWidget', text],
  ['summaryFindgs', '检查结论', 'Findings', 'TextAreaWidget', { ...text, must: true, isDefaultSearchLabel: true }],
  ['resDisSuper', '主管意见', 'Superior’s view', 'TextAreaWidget', text],
  ['sugComoliacne', '合规建议', 'Advice', 'TextAreaWidget', text],
  ['finalDecComChecks', '最终决定', 'Decision', 'TextAreaWidget', text],
];
/**
 * Turns the names into an object with empty options for each, such as { checkDate: {},
 * summaryFindgs: {} }, and so picks five of the ten fields as columns.
 */
const SHOWN = Object.fromEntries(
  ['checkDate', 'summaryFindgs', 'ARGUSResult', 'itslawResult', 'disCompliance'].map((name) => [name, {}]),
);
/**
 * The customer comes first, then the date and the three yes-or-no answers from RESULT. The
 * findings are written out again, since a list shows them in a plain input of fixed width rather
 * than a text area.
 */
const CHECKED: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true }],
  ...RESULT.slice(0, 4).map(([name, chinese, english, widget, options = {}]): FieldRow => {
    // A list doesn't ask for an entry, and today's date as a default would narrow the search on
    // checkDate. The rest, such as paramCode and width, stays.
    const { must, defaultDate, ...others } = options;
    return [name, chinese, english, widget, others];
  }),
  ['summaryFindgs', '检查结论', 'Findings', 'InputWidget', { width: 320, ...apart }],
];

const customer = { serviceName: 'customer' };
const COMPANIES = 'customer_compliance_result';
const PERSONS = 'customer_personal_result';
const search = { search: ['custName', 'checkDate', 'disCompliance'], searchButtons: [SEARCH, RESET] };

/**
 * The names are those of the items in param_intercept_info, where each has an item, a threshold
 * and remarks.
 */
const ITEMS = innerList('items', '拦截项', 'What holds up', [
  ['item', '拦截项', 'Reason', 'InputWidget', { must: true, maxLength: 80 }],
  ['threshold', '阈值', 'From', 'InputNumberWidget', { must: true }],
  ['remarks', '说明', 'Remarks', 'InputWidget', { maxLength: 200 }],
]);

/**
 * Companies and persons share the same rows and differ only in code, title and collection, so a
 * change to RESULT or CHECKED reaches both. The company results also have a form of their own for
 * the credit service.
 */
export const results = [
  template('complianceList', ['客户合规检查', 'Company checks'], COMPANIES, list(CHECKED, search), customer),
  template('personalComplianceList', ['个人合规检查', 'Person checks'], PERSONS, list(CHECKED, search), customer),
  ...(
    [
      ['complianceResult', COMPANIES],
      ['PersonalComplianceResult', PERSONS],
    ] as const
  ).map(([code, collection]) =>
    template(code, ['合规检查结果', 'Result'], collection, sublist(RESULT, { displayColumns: SHOWN }), customer),
  ),
  template('requestComplianceResult', '合规检查结果', COMPANIES, form(RESULT), { serviceName: 'credit' }),
  template(
    'paramInterceptPage',
    ['拦截参数', 'Thresholds'],
    'param_intercept_info',
    form([
      ['version', '版本', 'Version', 'InputWidget', { must: true, maxLength: 20 }],
      ['startDate', '生效日期', 'In force from', 'DateWidget', { must: true }],
      ITEMS,
    ]),
    { serviceName: 'contract' },
  ),
];
