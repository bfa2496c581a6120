/*
 * Builds the example menu as one flat list out of three calls of `menu`, for the system, for work
 * on processes and for starting them. Each row gives an id, a Chinese and English title, a path
 * and the names of those it is granted to. The rows for single start pages aren't written out but
 * derived from `STARTS`, where one key yields both id and path. `STAFF` and `WORKING` are shared
 * by many rows, so a change to either reaches all rows that use it.
 */
import { menu } from '@backend/exampleData/menus';

/**
 * `WORKING` spreads this list, so a name added here also reaches the rows that customers share
 * with staff.
 */
const STAFF = ['staff'];
/** Customers have tasks, too: they hand in documents. */
const WORKING = [...STAFF, 'custAccount'];

/** What has a start page of its own, by the last piece of its path. */
const STARTS = [
  ['customerAssessApply', ['客户洗钱风险评估', 'Money-laundering risk'], ['Sales']],
  ['onHireApprovalProcess', ['起租审批', 'Start of a lease'], ['Sales']],
  ['acceptanceApproval', ['验收审批', 'Acceptance'], ['Sales']],
  ['refundOfAccountsProcess', ['账款退回', 'Refund of accounts'], ['Sales']],
  ['factoringFurtherPayment', ['保理付款', 'Factoring payment'], ['Sales']],
  ['projectApproval', ['租赁项目审批', 'Lease project'], ['Sales']],
  ['loanApprovalProcess', ['放款审批', 'Payout approval'], ['Sales']],
  ['projectApproveFactor', ['保理项目审批', 'Factoring project'], ['Sales', 'BD']],
  ['loanApprovalFactoring', ['保理放款审批', 'Factoring loan'], ['Sales', 'BD']],
  ['sincerityApprovalProcess', ['诚意金审批', 'Earnest money'], ['Sales', 'BD']],
  ['manufactureadmittance', ['厂商准入', 'New manufacturer'], ['Sales', 'BD']],
] as const;

/**
 * A key of `STARTS` is used twice: 'projectApproval' becomes the id 'menu-start-projectApproval'
 * and the path '/taskguide/start/projectApproval'. Keys therefore have to be unique. The `as
 * const` in the mapping keeps each derived row a tuple with its pieces in place, as the written
 * rows are; without it TypeScript would infer an array of mixed elements.
 */
export const examples = [
  ...menu('menu-system', [
    ['menu-audit', ['审计日志', 'Audit log'], 'file-search', '/auth/audit', ['admin']],
    ['menu-start-pages', ['流程发起配置', 'Start pages'], 'play-circle', '/system/FlowData', ['admin']],
  ]),
  ...menu('menu-workflow', [
    ['menu-to-do', ['待办任务', 'To do'], '', '/taskguide/workList', WORKING],
    ['menu-under-way', ['在办任务', 'Under way'], '', '/taskguide/passUnClosedWorkList', WORKING],
    ['menu-ended', ['办结任务', 'Ended'], '', '/taskguide/passClosedWorkList', WORKING],
    ['menu-told', ['办结抄送', 'Ended copies'], '', '/taskguide/passClosedCopyWorkList', STAFF],
    ['menu-project-progress', ['项目进度', 'Progress of projects'], '', '/FlowMonitor/FlowMonitor', STAFF],
    ['menu-flow-records', ['流程业务记录', 'Process records'], '', '/taskguide/flowBusinessRecord', STAFF],
    ['menu-agents', ['事前代理', 'Agents'], '', '/taskguide/workAgentBefore', STAFF],
    ['menu-hand-over', ['事中代理', 'Hand over tasks'], '', '/taskguide/distributionAgent', STAFF],
    ['menu-with-agents', ['代理任务', 'Tasks with agents'], '', '/taskguide/agentRetrieval', STAFF],
    [
      'menu-review-meetings',
      ['评审会议', 'Review meetings'],
      '',
      '/ConferManage/ReviewMeetings',
      ['CRO', 'CFO', 'CEO'],
    ],
    ['menu-reviewers', ['项目评审委员', 'Committees of projects'], '', '/ConferManage/ProjectReviewers', ['CRO']],
    ['menu-review-papers', ['评审文件', 'Review papers'], '', '/ConferManage/FileGeneration', ['CRO', 'Legal']],
    ['menu-conferences', ['会议管理', 'Conferences'], '', '/ConferManage/ConferenceManagement', ['CRO']],
    ['menu-termination', ['流程终止', 'End processes'], '', '/taskguide/terminationProcess', ['admin']],
    ['menu-unlock', ['流程解锁', 'Unlock a process'], '', '/taskguide/unlockProcess', ['admin']],
  ]),
  ...menu('menu-start', [
    ['menu-start-for-customer', ['客户流程', 'For a customer'], '', '/taskguide/startForCustomer', ['Sales']],
    ['menu-start-prospect', ['商机与项目', 'Prospects, projects'], '', '/taskguide/flowCreate', ['Sales', 'BD']],
    ...STARTS.map(
      ([key, title, grantedTo]) => [`menu-start-${key}`, title, '', `/taskguide/start/${key}`, grantedTo] as const,
    ),
  ]),
];
