/** Visits to customers and prospects, and the log that the sales keep of opportunities. */
import { apart, type FieldRow, form, innerList, list, sublist, template } from '../../exampleTemplates';

const wide = { colspan: 12, maxLength: 1000 };
const customer = { serviceName: 'customer' };

/**
 * A function, so that forms and lists can share the row. The options are spread last and win over
 * the width and over what apart brings: visitDate() is a plain column, while
 * visitDate(VISITED_TODAY) is required and has a default.
 */
const visitDate = (options = {}): FieldRow => [
  'visitDate',
  '拜访日期',
  'Visited on',
  'DateWidget',
  { width: 120, ...apart, ...options },
];
/**
 * The default is an expression in a string, not a date worked out here, so loading this module
 * does not fix the day.
 */
const VISITED_TODAY = { must: true, defaultDate: '$:dayjs()' };
/**
 * Its codes steer the form of a site visit: '1' shows the list of visitors, '0' the single visitor
 * and position. If the codes change, the showExpression strings in SITE_VISIT must change with
 * them.
 */
const visitMethod = (options = {}): FieldRow => [
  'visitMethod',
  '拜访方式',
  'Way',
  'SelectParamWidget',
  { paramCode: 'visitMethod', width: 120, ...apart, ...options },
];
/**
 * Required in the form of a site visit and optional in VISIT, which is why must comes from the
 * caller.
 */
const advanceOpinions = (options = {}): FieldRow => [
  'advanceOpinions',
  '推进意见',
  'Advice',
  'SelectParamWidget',
  { paramCode: 'advanceOpinions', width: 120, ...apart, ...options },
];
/**
 * A constant will do here, since VISIT and the lists take the row unchanged. SITE_VISIT writes its
 * own row for this field because it depends on the way of the visit.
 */
const visitor: FieldRow = ['visitor', '接访人', 'Received by', 'InputWidget', { width: 120, maxLength: 40, ...apart }];
const contactjob: FieldRow = ['contactjob', '职务', 'Position', 'InputWidget', { width: 120, maxLength: 40, ...apart }];
/**
 * Holds the id of a user, for which displayFun names the function that shows the name. Only the
 * two forms pass currentUser as the default; the lists call this without options.
 */
const sell = (options = {}): FieldRow => [
  'sell',
  '拜访人',
  'Visited by',
  'RbacUserSelectWidget',
  { displayFun: 'getUserNameByUserId', width: 100, ...apart, ...options },
];
/**
 * Only for the lists. SITE_VISIT has its own custName row, where the customer is picked from
 * released records and customerId is filled in along with the name.
 */
const custName: FieldRow = ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true }];

/**
 * The rows behind two templates, one for customers and one for prospects, so a change here reaches
 * both. There is no row for the customer's name among them.
 */
const VISIT: FieldRow[] = [
  visitDate(VISITED_TODAY),
  visitMethod({ must: true, defaultValue: '1' }),
  visitor,
  contactjob,
  ['visitContent', '拜访内容', 'What was said', 'TextAreaWidget', { must: true, ...wide, width: 400, ...apart }],
  advanceOpinions(),
  ['nextVisitDate', '下次拜访日期', 'Next visit', 'DateWidget', { width: 130, ...apart }],
  sell({ defaultValue: 'currentUser' }),
];

/**
 * The same field as the text area in VISIT, as a single line for the lists. Both rows must keep
 * the name visitContent, or the lists look for a field that the form does not fill.
 */
const content: FieldRow = ['visitContent', '拜访内容', 'What was said', 'InputWidget', { width: 360, ...apart }];

/** Who is visited may be a customer, or an opportunity that has no record of its own yet. */
const SITE_VISIT: FieldRow[] = [
  [
    'custName',
    '客户名称',
    'Customer',
    'SelectSchemaWidget',
    {
      must: true,
      serviceName: 'customer',
      onlyRelease: true,
      code: 'custBasicInfo',
      mapValues: { customerId: 'uniqueId', custName: 'content.formData.custName' },
    },
  ],
  visitDate(VISITED_TODAY),
  visitMethod({ must: true, defaultValue: '1' }),
  [
    'classification',
    '拜访分类',
    'Kind',
    'SelectParamWidget',
    { must: true, paramCode: 'visitClassification', defaultValue: '2' },
  ],
  advanceOpinions({ must: true }),
  sell({ defaultValue: 'currentUser' }),
  innerList(
    'visitorList',
    '接访人员',
    'Received by',
    [
      ['visitor', '姓名', 'Name', 'InputWidget', { must: true, maxLength: 40 }],
      ['visitorJob', '职务', 'Position', 'InputWidget', { maxLength: 40 }],
    ],
    { showExpression: "rootFormData.visitMethod == '1'" },
  ),
  [
    'visitor',
    '联系人',
    'Spoke with',
    'InputWidget',
    { maxLength: 40, showExpression: "rootFormData.visitMethod == '0'" },
  ],
  [
    'contactjob',
    '职务',
    'Position',
    'InputWidget',
    { maxLength: 40, showExpression: "rootFormData.visitMethod == '0'" },
  ],
  ['sceneVisitLog', '拜访记录', 'What was said', 'TextAreaWidget', { must: true, ...wide }],
];

/**
 * Visits to customers are entered through visitRecordInfo and read by two lists on the same
 * collection. Those to prospects have a collection of their own, and the example visits name its
 * template by the code businessCustVisitRecord. The form for site visits and the sales log share
 * site_visits_record, so both must use the same field names, such as sceneVisitLog. Each name
 * under search is also a column of its list.
 */
export const examples = [
  template('visitRecordInfo', ['拜访记录', 'Visits'], 'customer_visitRecord_info', sublist(VISIT), customer),
  template('businessCustVisitRecord', '拜访记录', 'customer_businessVisit_info', sublist(VISIT), customer),
  template(
    'custVisitRecordInfo',
    ['客户拜访记录', 'All visits'],
    'customer_visitRecord_info',
    list([custName, visitDate(), visitMethod(), visitor, contactjob, content, sell()], {
      search: ['custName', 'visitDate', 'visitMethod', 'sell'],
    }),
    customer,
  ),
  template(
    'visitRecordList',
    ['拜访跟进', 'After the visits'],
    'customer_visitRecord_info',
    list(
      [
        custName,
        visitDate(),
        advanceOpinions(),
        ['nextVisitDate', '下次拜访日期', 'Next visit', 'DateWidget', { width: 130, ...apart }],
        content,
        sell(),
      ],
      { search: ['custName', 'advanceOpinions', 'nextVisitDate', 'sell'] },
    ),
    customer,
  ),
  template(
    'CustVisitQuery',
    '拜访记录',
    'customer_basic_info',
    list(
      [
        custName,
        ['custId', '客户编号', 'Customer no.', 'InputWidget', { width: 130 }],
        ['officeAdd', '办公地址', 'Office address', 'InputWidget', { width: 320, ...apart }],
        [
          'primaryMG',
          '主管户经理',
          'Relationship manager',
          'RbacUserSelectWidget',
          { displayFun: 'getUserNameByUserId', width: 130, ...apart },
        ],
      ],
      { search: ['custName', 'custId', 'primaryMG'], appHasTopButton: true },
    ),
    customer,
  ),
  template('siteVisitsRecord', ['现场拜访', 'Visit on site'], 'site_visits_record', {
    ...form(SITE_VISIT),
    beforeSave: [
      { function: 'updataInformation', params: { serviceName: 'customer', collectionName: 'customer_basic_info' } },
    ],
  }),
  template(
    'salseLogList',
    ['销售日志', 'Sales log'],
    'site_visits_record',
    list(
      [
        custName,
        visitDate(),
        visitMethod(),
        visitor,
        contactjob,
        ['sceneVisitLog', '拜访记录', 'What was said', 'InputWidget', { width: 320, ...apart }],
        advanceOpinions(),
        sell(),
      ],
      {
        search: ['custName', 'visitDate', 'visitMethod', 'advanceOpinions', 'sell'],
        appHasTopButton: true,
        isCloseModalOnSave: true,
      },
    ),
  ),
];
