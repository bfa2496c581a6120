/*
 * Lists the audit log under the system menu and the pages for tasks and processes under the
 * workflow menu. Each row names the roles it is meant for, from customers' accounts through staff
 * and Sales to admin. The pages that start one process carry its key at the end of the path.
 */
import { menu } from '../../exampleAccess';

/**
 * Passed as the roles of some pages and spread into WORKING, so a role added here also reaches the
 * task lists.
 */
const STAFF = ['staff'];
/** Customers have tasks, too: they hand in documents. */
const WORKING = [...STAFF, 'custAccount'];

/**
 * Only the three lists of tasks, to do, under way and ended, take WORKING and so include
 * customers' accounts; the copies of ended tasks are for staff. Ending and unlocking a process are
 * left to admin.
 */
export const examples = [
  ...menu('menu-system', [['menu-audit', ['审计日志', 'Audit log'], 'file-search', '/auth/audit', ['admin']]]),
  ...menu('menu-workflow', [
    ['menu-to-do', ['待办任务', 'To do'], '', '/taskguide/workList', WORKING],
    ['menu-under-way', ['在办任务', 'Under way'], '', '/taskguide/passUnClosedWorkList', WORKING],
    ['menu-ended', ['办结任务', 'Ended'], '', '/taskguide/passClosedWorkList', WORKING],
    ['menu-told', ['办结抄送', 'Ended copies'], '', '/taskguide/passClosedCopyWorkList', STAFF],
    ['menu-start-hire', ['发起起租审批', 'Start a lease'], '', '/taskguide/start/onHireApprovalProcess', ['Sales']],
    [
      'menu-start-refund',
      ['发起账款退回', 'Refund accounts'],
      '',
      '/taskguide/start/refundOfAccountsProcess',
      ['Sales'],
    ],
    [
      'menu-start-further-payment',
      ['发起保理续付', 'Further factoring payment'],
      '',
      '/taskguide/start/factoringFurtherPayment',
      ['Sales'],
    ],
    ['menu-start-for-customer', ['发起客户流程', 'Start for a customer'], '', '/taskguide/startForCustomer', ['Sales']],
    ['menu-project-progress', ['项目进度', 'Progress of projects'], '', '/FlowMonitor/FlowMonitor', STAFF],
    ['menu-flow-records', ['流程业务记录', 'Process records'], '', '/taskguide/flowBusinessRecord', STAFF],
    ['menu-agents', ['事前代理', 'Agents'], '', '/taskguide/workAgentBefore', STAFF],
    ['menu-hand-over', ['事中代理', 'Hand over tasks'], '', '/taskguide/distributionAgent', STAFF],
    ['menu-with-agents', ['代理任务', 'Tasks with agents'], '', '/taskguide/agentRetrieval', STAFF],
    ['menu-termination', ['流程终止', 'End processes'], '', '/taskguide/terminationProcess', ['admin']],
    ['menu-unlock', ['流程解锁', 'Unlock a process'], '', '/taskguide/unlockProcess', ['admin']],
  ]),
];
