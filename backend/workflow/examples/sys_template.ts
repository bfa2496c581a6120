/** The forms that the steps of the example processes fill in, and lists that read processes. */

import {
  amount,
  apart,
  type FieldRow,
  form,
  list,
  RESET,
  SEARCH,
  START,
  template,
  wide,
} from '@backend/exampleData/templates';
import { definitions } from '../definitions';

/**
 * A row reads: field, Chinese title, English title, widget, options. `wide` is spread where `must`
 * stands beside it and passed as it is where it is the only option.
 */
const REVIEW: FieldRow[] = [
  ['reviewDate', '年审日期', 'Reviewed on', 'DateWidget', { must: true }],
  ['paidTerms', '已还期数', 'Terms paid', 'InputNumberWidget', { must: true }],
  ['repayment', '还款情况', 'Repayment', 'TextAreaWidget', { must: true, ...wide }],
  ['business', '经营情况', 'Business', 'TextAreaWidget', wide],
  ['proposal', '年审建议', 'Proposal', 'TextAreaWidget', { must: true, ...wide }],
];

/**
 * The customer's name is disabled here, whereas `REQUEST` has it filled in. A rating has at most
 * two characters, so 'AA' fits and 'AAA' doesn't. `ratingResult` and `ratingDate` are also named
 * as facts of 'flowRating' below and have to be renamed there as well.
 */
const RATING: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { disabled: true }],
  ['ratingResult', '评级结果', 'Rating', 'InputWidget', { must: true, maxLength: 2 }],
  ['ratingDate', '评级日期', 'Rated on', 'DateWidget', { must: true }],
  ['nextReviewDate', '下次复评日期', 'Next review', 'DateWidget', { must: true }],
  ['grounds', '评级依据', 'Grounds', 'TextAreaWidget', wide],
];

/**
 * Two templates share these rows: 'flowStartRequest', which has the start button, and
 * 'flowRequest', which shows `subject` and `amount` as facts. A field changed here changes in
 * both, so what is entered at the start has its place in the later step.
 */
const REQUEST: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { must: true }],
  ['subject', '申请事项', 'Subject', 'InputWidget', { must: true }],
  ['amount', '申请金额', 'Amount', 'InputNumberWidget', amount],
  ['note', '说明', 'Note', 'TextAreaWidget', wide],
];

/** A process is started from the chosen one. */
const START_PROJECTS: FieldRow[] = [
  ['projectName', '项目名称', 'Project', 'InputWidget', { width: 260 }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { width: 240 }],
  ['amount', '融资金额', 'Financed', 'InputNumberWidget', amount],
];

/**
 * `flowDefId` has to stay the first row: the list 'flowSubmitConfigQuery' takes just `slice(0, 1)`
 * of these and searches by that field, which keeps the JSON of the start page out of the list.
 */
const START_PAGE: FieldRow[] = [
  ['flowDefId', '流程定义编号', 'Process definition', 'InputWidget', { must: true, width: 320 }],
  ['flowCreatePageConfig', '发起页面配置', 'Start page', 'JsonObjectWidget', { must: true, colspan: 12 }],
];

/** Rows of the server's own queries hold their values at the top. */
const at = (fieldLocation: string, width = 120) => ({ fieldLocation, width, ...apart });

/**
 * The stages are read from the definition of 'projectApproval' when this module loads, so renamed
 * or reordered stations show up here without a change, and '已完成' follows as the last one. Without
 * that definition the list would hold '已完成' alone. `amount` is spread after `at`, so where both
 * set an option, that of `amount` counts.
 */
const PROJECTS: FieldRow[] = [
  ['projectName', '项目名称', 'Project', 'InputWidget', at('projectName', 240)],
  ['custName', '客户名称', 'Customer', 'InputWidget', at('custName', 220)],
  ['amount', '融资金额', 'Financed', 'InputNumberWidget', { ...at('amount', 140), ...amount }],
  [
    'projectStage',
    '项目阶段',
    'Stage',
    'InputWidget',
    at('stage', 320),
    // The stages in their order.
    { enum: [...(definitions.get('projectApproval')?.stations ?? []).map(({ name }) => name), '已完成'] },
  ],
];

/**
 * `RECORDS` takes columns from here by their position: the first two, then all from the third up
 * to the last but one. Whoever adds or moves a column has to check both lists, and `view` has to
 * stay last to be left out there.
 */
const FLOWS: FieldRow[] = [
  ['flowName', '流程名称', 'Process', 'InputWidget', at('flowName', 200)],
  ['number', '流程编号', 'Process no.', 'InputWidget', at('number')],
  ['createdTimeStr', '发起时间', 'Started on', 'InputWidget', at('createdTimeStr', 144)],
  ['activityName', '当前岗位', 'Current step', 'InputWidget', { ...at('activityName'), enWidth: 170 }],
  ['participantName', '当前处理人', 'With', 'InputWidget', at('participantName')],
  ['stateName', '流程状态', 'State', 'InputWidget', { ...at('stateName', 110), isState: { 已完成: 'over' } }],
  ['view', '查看', 'View', 'InputWidget', at('view', 80)],
];

/**
 * With the two slices the columns are flowName, number, custName, division, creatorName,
 * createdTimeStr, activityName, participantName and stateName. The second slice starts where the
 * first one ends, so no column comes twice, and `-1` drops `view`.
 */
const RECORDS: FieldRow[] = [
  ...FLOWS.slice(0, 2),
  ['custName', '客户名称', 'Customer', 'InputWidget', at('custName', 220)],
  ['division', '所属事业部', 'Division', 'InputWidget', { ...at('division', 160), enWidth: 142 }],
  ['creatorName', '发起人', 'Started by', 'InputWidget', at('creatorName', 80)],
  ...FLOWS.slice(2, -1),
];

/**
 * `read` hides the operation column that a list has, so `Oper` here, like `view` in `FLOWS`, is a
 * column of its own with a value in the row. Where `at` gets no width, as for `participantName`,
 * it is 120.
 */
const STEPS: FieldRow[] = [
  ['name', '岗位名称', 'Step', 'InputWidget', at('name', 180)],
  ['participantName', '经办人', 'Agent', 'InputWidget', at('participantName')],
  ['stateName', '岗位状态', 'Job status', 'InputWidget', { ...at('stateName', 120), isState: true }],
  ['createTimeStr', '创建时间', 'Creation time', 'InputWidget', at('createTimeStr', 144)],
  ['endTime', '完成时间', 'Completion time', 'InputWidget', at('endTime', 144)],
  ['Oper', '操作', 'Operation', 'InputWidget', at('Oper', 80)],
];

/**
 * These rows go into a form and not into a list of the server's rows, so they do without the `at`
 * that the columns above need.
 */
const FLOW: FieldRow[] = [
  ['flowName', '流程名称', 'Process', 'InputWidget'],
  ['custName', '客户名称', 'Customer', 'InputWidget'],
  ['projectName', '项目名称', 'Project', 'InputWidget'],
];

/** A list of what the server reads from the engine, for the record that `of` leads to. */
const read = (rows: readonly FieldRow[], of?: string, search: string[] = []) =>
  list(rows, {
    search,
    searchButtons: search.length ? [SEARCH, RESET] : [],
    ...(of && { command: JSON.stringify({ of: `$$:props.${of}` }) }),
    noAddButton: true,
    noRemoveButton: true,
    hideOperationColumn: true,
  });

/** A form whose document is decided on: whoever does it reads these fields at the head of the task. */
const about = (rows: readonly FieldRow[], ...facts: string[]) => ({ ...form(rows), uiSchema: { facts } });

/**
 * Form and list of the same data stand side by side and share their rows. For the lists made by
 * `read`, the second argument says whose rows they are: 'query.uniqueId' becomes the command
 * {"of":"$$:props.query.uniqueId"}. Where it is undefined, no command is set, and the list has
 * search fields instead; lists without search fields get no search buttons either.
 */
export const examples = [
  template('flowRating', ['客户评级', 'Rating'], 'customer_rating_info', about(RATING, 'ratingResult', 'ratingDate'), {
    serviceName: 'customer',
  }),
  template('flowRequest', ['申请信息', 'Request'], 'flow_request', about(REQUEST, 'subject', 'amount'), 'contract'),
  template('flowStartRequest', ['申请信息', 'Request'], 'flow_request', form(REQUEST, [START]), {
    serviceName: 'contract',
    category: 'contract',
  }),
  template(
    'flowStartProjects',
    ['项目', 'Projects'],
    'projectFacting_basic_info',
    list(START_PROJECTS, { search: ['projectName', 'custName'], searchButtons: [START, SEARCH, RESET] }),
    'contract',
  ),
  template('flowSubmitConfig', ['流程发起配置', 'Start pages'], 'flow_data_config', form(START_PAGE), 'system'),
  template(
    'flowSubmitConfigQuery',
    ['流程发起配置', 'Start pages'],
    'flow_data_config',
    list(START_PAGE.slice(0, 1), { search: ['flowDefId'] }),
    'system',
  ),
  template('annualReview', ['年审报告', 'Review report'], 'limit_annual_review', form(REVIEW), 'credit'),
  template(
    'FlowMonitorQuery',
    ['项目进度', 'Progress of projects'],
    'project_basic_info',
    read(PROJECTS, undefined, ['projectName', 'custName']),
  ),
  template(
    'FlowMonitorProjectFlowList',
    ['项目流程', 'Processes of a project'],
    'flow_business_record',
    read(FLOWS, 'query.uniqueId'),
  ),
  template(
    'FlowMonitorProjectWorkItemList',
    ['流程岗位', 'Steps of a process'],
    'flow_business_record',
    read(STEPS, 'process.uniqueId'),
  ),
  template('FlowMonitorProjectFlowDetail', ['流程信息', 'Process'], 'flow_business_record', form(FLOW)),
  template(
    'flowBusinessRecordQuery',
    ['流程业务记录', 'Process records'],
    'flow_business_record',
    read(RECORDS, undefined, ['flowName', 'number', 'custName', 'creatorName', 'stateName']),
  ),
];
