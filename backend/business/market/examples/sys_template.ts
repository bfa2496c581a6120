/** What the sales plan, the opportunities that they follow, and the log of their talks. */
import {
  advanceOpinions,
  contactjob,
  sell,
  VISITED_TODAY,
  visitDate,
  visitMethod,
  visitor,
} from '@backend/business/customers/examples/visits/parts/columns';
import {
  apart,
  EXPORT,
  type FieldRow,
  form,
  innerList,
  list,
  RESET,
  SAVE,
  SEARCH,
  template,
  wide,
} from '@backend/exampleData/templates';
import type { ButtonRecord } from '@/admin/templates/types';

/**
 * For fields that the record needs but people should not see, such as ids filled in by a picker.
 * The expression is a text, like the other `showExpression` values.
 */
const unseen = { showExpression: 'false' };

/** Whom it is about is picked: the record follows the id, people read the name. */
const subject = (name: string, number: string): FieldRow => [
  name,
  '客户或商机',
  'Customer or opportunity',
  'QueryListPopupWidget',
  {
    must: true,
    queryCode: 'marketSubject',
    disabled: '$:context.props.refData.isAboutKnown',
    mapValues: { customerId: 'uniqueId', [name]: 'content.formData.custName', [number]: 'content.formData.custId' },
  },
];

/**
 * Two pickers share these columns. The one for opportunity parties takes the first two by `slice`,
 * so name and number must stay in front and a new column belongs after them.
 */
const SUBJECTS: FieldRow[] = [
  ['custName', '名称', 'Name', 'InputWidget', { isDefaultSearchLabel: true }],
  ['custId', '编号', 'Number', 'InputWidget', { width: 120 }],
  ['classification', '类型', 'Kind', 'SelectParamWidget', { paramCode: 'visitClassification', width: 110, ...apart }],
];

/**
 * '1' is the code for several days in `marketPlanDuration`. The end date is mandatory but shown
 * only for such plans.
 */
const isLonger = { showExpression: "rootFormData.planDuration == '1'" };

/**
 * Picking a customer or opportunity fills three fields at once: `customerId` with the id of the
 * record, `custName` with the name and `BPNo` with the number. The names handed to `subject` must
 * therefore match rows in this form. `BPNo` is only displayed, and `customerId` is hidden, so
 * neither is typed by hand. A new plan starts as new business, as a visit, and for one day.
 */
const PLAN: FieldRow[] = [
  subject('custName', 'BPNo'),
  ['customerId', '关联编号', 'Record', 'InputWidget', unseen],
  ['BPNo', '客户编号', 'Customer no.', 'DisplayWidget'],
  [
    'planType',
    '计划类型',
    'Purpose',
    'SelectParamWidget',
    { must: true, paramCode: 'marketPlanType', defaultValue: '0' },
  ],
  ['way', '联系方式', 'Way', 'SelectParamWidget', { must: true, paramCode: 'visitMethod', defaultValue: '1' }],
  [
    'planDuration',
    '时长',
    'Takes',
    'SelectParamWidget',
    { must: true, paramCode: 'marketPlanDuration', defaultValue: '0' },
  ],
  ['date', '日期', 'Date', 'DateWidget', { must: true, defaultDate: '$:context.props.refData.defaultDate' }],
  ['endDate', '截止日期', 'Until', 'DateWidget', { must: true, ...isLonger }],
  ['timeRange', '时间', 'Time', 'TimeRangeWidget'],
  ['contacts', '联系人', 'Contact', 'InputWidget', { maxLength: 40 }],
  ['contactInfo', '联系电话', 'Telephone', 'InputWidget', { maxLength: 20 }],
  ['plan', '计划内容', 'What is planned', 'TextAreaWidget', { must: true, ...wide }],
  ['followUp', '后续事项', 'Next steps', 'TextAreaWidget', wide],
];

/**
 * Shown only when the page can be edited and the record has an id, so a plan must be saved before
 * a talk can be made of it.
 */
const SYNCHRONISE: ButtonRecord = {
  btnName: '转为拜访记录',
  enName: 'Make a record of it',
  onClick: 'syncTo',
  showExpression: '!props.readonlyPage && state.id',
};

const AMOUNT = { precision: 2, width: 140, ...apart };

/**
 * These rows serve both the form of one opportunity and the columns of the list, so their options
 * mix what a form needs with what a column needs; the list strips the former. `BPState` is
 * disabled because the state is not set by hand: saving a talk is what updates it.
 */
const OPPORTUNITY: FieldRow[] = [
  [
    'BPName',
    '商机名称',
    'Opportunity',
    'QueryListPopupWidget',
    {
      must: true,
      isDefaultSearchLabel: true,
      queryCode: 'opportunityParty',
      mapValues: {
        custId: 'uniqueId',
        BPName: 'content.formData.custName',
        BPCode: 'content.formData.custId',
        licenseNum: 'content.formData.licenseNum',
      },
    },
  ],
  ['BPCode', '编号', 'Number', 'DisplayWidget', { width: 120 }],
  ['need', '需求', 'What they need', 'InputWidget', { must: true, maxLength: 80, width: 260, ...apart }],
  ['amount', '预计金额', 'Amount', 'InputNumberWidget', AMOUNT],
  [
    'BPState',
    '推进意见',
    'State',
    'SelectParamWidget',
    {
      paramCode: 'advanceOpinions',
      isState: { 1: 'running', 2: 'waiting', 3: 'over' },
      disabled: true,
      width: 120,
      ...apart,
    },
  ],
  [
    'primaryMG',
    '负责人',
    'Followed by',
    'RbacUserSelectWidget',
    { must: true, defaultValue: 'currentUser', displayFun: 'getUserNameByUserId', width: 110, ...apart },
  ],
];
/**
 * Picking the party in `BPName` maps its id and credit code into these two fields. They are added
 * to the form only, so the list has no columns for them.
 */
const BEHIND: FieldRow[] = [
  ['custId', '关联编号', 'Record', 'InputWidget', unseen],
  ['licenseNum', '统一社会信用代码', 'Credit code', 'InputWidget', unseen],
];

/**
 * Shows the fields for a single person when the talk was a call. The list of receiving people has
 * the opposite condition, '1', so only one of the two ways to name people is visible at a time.
 */
const isCalled = { showExpression: "rootFormData.visitMethod == '0'" };

/** The log of a talk. People on site are listed, on the telephone there is one. */
const logOf = (way: '0' | '1') => ({
  ...form([
    subject('custName', 'custNo'),
    ['customerId', '关联编号', 'Record', 'InputWidget', unseen],
    visitDate(VISITED_TODAY),
    visitMethod({ must: true, defaultValue: way }),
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
        ['visitorLink', '联系电话', 'Telephone', 'InputWidget', { maxLength: 20 }],
      ],
      { showExpression: "rootFormData.visitMethod == '1'" },
    ),
    ['visitor', '联系人', 'Spoke with', 'InputWidget', { maxLength: 40, ...isCalled }],
    ['contactjob', '职务', 'Position', 'InputWidget', { maxLength: 40, ...isCalled }],
    [
      'sceneVisitLog',
      '拜访记录',
      'What was said',
      'TextAreaWidget',
      { must: true, isDefaultSearchLabel: true, ...wide },
    ],
    ['followNotice', '后续事项', 'Next steps', 'TextAreaWidget', wide],
  ]),
  listSchema: {
    displayColumns: { visitDate: {}, visitMethod: {}, sceneVisitLog: {}, advanceOpinions: {}, sell: {} },
  },
  // The state follows the latest talk, whichever of the two it was about.
  beforeSave: [
    { function: 'updataInformation', params: { serviceName: 'customer', collectionName: 'customer_basic_info' } },
    { function: 'updataInformation', params: { serviceName: 'archive', collectionName: 'Opportunity_Info' } },
  ],
});

/**
 * Five codes share one form and differ in title and in the method that is set at first: '1' for
 * visits, '0' for calls. The method is only a default and can be changed in the form, which then
 * switches the fields for the people.
 */
const LOGS = [
  ['siteVisitsRecord', ['现场拜访', 'Visit on site'], '1'],
  ['siteVisitsRecordSales', ['拜访记录', 'Visits'], '1'],
  ['OpportunitySaleslog', ['商机拜访', 'Visit about an opportunity'], '1'],
  ['OpportunityTd', ['商机电话沟通', 'Call about an opportunity'], '0'],
  ['OpportunityTdSales', ['电话沟通', 'Call'], '0'],
] as const;

/**
 * `marketSubject` and `opportunityParty` are the codes that the pickers above name in their
 * `queryCode`, so renaming a template here means changing the picker too. The five log forms and
 * the sales log all work on `site_visits_record`, whereas plans have a collection of their own.
 */
export const examples = [
  template('marketPlan', ['销售计划', 'Plans'], 'market_plan_info', form(PLAN, [SYNCHRONISE, SAVE])),
  template(
    'marketSubject',
    ['选择客户或商机', 'Customers and opportunities'],
    'Opportunity_Info',
    list(SUBJECTS, { search: ['custName', 'custId', 'classification'], searchButtons: [SEARCH, RESET] }),
  ),
  template(
    'opportunityParty',
    ['选择客户或商机客户', 'Customers and prospects'],
    'Opportunity_Info',
    list(SUBJECTS.slice(0, 2), { search: ['custName', 'custId'], searchButtons: [SEARCH, RESET] }),
  ),
  template(
    'Opportunityinformation',
    ['商机信息', 'Opportunity'],
    'Opportunity_Info',
    form([...OPPORTUNITY, ...BEHIND]),
  ),
  template(
    'OpportunityThrademark',
    ['商机管理', 'Opportunities'],
    'Opportunity_Info',
    list(
      OPPORTUNITY.map(([name, chinese, english, widget, options = {}]): FieldRow => {
        // Takes out the options that matter only for entering data and keeps the rest for the
        // column. `primaryMG`, for example, loses `must` and `defaultValue` but keeps `displayFun`
        // and its width; `BPState` loses `disabled` and keeps its parameter code and state
        // colours.
        const { defaultValue, disabled, must, queryCode, mapValues, ...others } = options;
        // The name cannot stay a picker here, because its `queryCode` and `mapValues` have just
        // been removed; as a plain input it can still be searched by. The other columns keep their
        // widgets.
        return [name, chinese, english, name === 'BPName' ? 'InputWidget' : widget, others];
      }),
      { search: ['BPName', 'BPState', 'primaryMG'], appHasTopButton: true, isCloseModalOnSave: true },
    ),
  ),
  ...LOGS.map(([code, title, way]) => template(code, title, 'site_visits_record', logOf(way))),
  template(
    'salseLogList',
    ['销售日志', 'Sales log'],
    'site_visits_record',
    list(
      [
        ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true }],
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
        searchButtons: [SEARCH, RESET, EXPORT],
        appHasTopButton: true,
        isCloseModalOnSave: true,
      },
    ),
  ),
];
