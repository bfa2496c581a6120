/** Processes whose steps read and complete a short request. */
import type { Title } from '@backend/server/texts';
import { approval, type ProcessDefinition, unitOf } from '@backend/workflow/definition';

/** Most of these are started from a page of their own. */
type More = Pick<ProcessDefinition, 'isTest'>;

/**
 * Each key is also listed in trials.ts with the people who try the process, so a new one belongs
 * in both places. Three are marked as tests.
 */
const REQUESTS: [key: string, name: Title, more?: More][] = [
  ['sincerityApprovalProcess', ['诚意金审批流程', 'Earnest money approval']],
  ['manufactureadmittance', ['厂商准入流程', 'Admission of a manufacturer']],
  ['refundOfAccountsProcess', ['账款退回流程', 'Refund of accounts']],

  ['businessOpportunityClient', ['商机客户审批流程', 'Approval of a prospect']],
  ['projectReviewProcess', ['项目复议流程', 'Reconsideration of a project']],
  ['projectRecheckProcessTest', ['项目复审流程测试', 'Recheck of a project (test)'], { isTest: true }],
  ['projectApply', ['立项审批流程', 'Approval to begin a project']],
  ['projectApprovalTest', ['立项审查测试', 'Examination of a project (test)'], { isTest: true }],
  ['CustomerSpTest', ['商机客户审批流程测试', 'Approval of a prospect (test)'], { isTest: true }],
];

type Steps = Parameters<typeof approval>[0]['steps'];
/**
 * The constant tuple keeps its exact shape, so that it fits as a step.
 */
const HEAD = [2, ['部门负责人审批', 'Approval by the head of division'], ['SalesHead']] as const;
/**
 * admin may also make a request, and the trials of the test processes begin that way.
 */
const STARTED_BY_STAFF: Steps = [[1, ['提交申请', 'Request'], ['Sales', 'BD', 'admin']], HEAD];

const REQUEST = unitOf(['request', ['申请信息', 'Request'], 'requests/Request']);
/**
 * Taken from REQUEST, so that id, name and page are written down once.
 */
const unit = [REQUEST.id, REQUEST.name, REQUEST.page, 'flowRequest'] as const;

/**
 * All nine processes keep their requests in this one collection.
 */
const subject = { key: 'requestId', collection: 'flow_request', amount: 'amount', immaterial: ['note'] } as const;

/**
 * Only key, name and the test mark differ, so a change to the steps reaches every process. Where
 * more is absent, spreading it adds nothing.
 */
export const definitions = [
  ...REQUESTS.map(([key, name, more]) => approval({ key, name, ...more, subject, unit, steps: STARTED_BY_STAFF })),
];
