/** Processes that begin with a short request: most are started from a page of their own. */
import type { Title } from '../../exampleTexts';
import { approval } from '../definition';

/**
 * A key becomes part of the definition's id, as in 'projectApply:projectApply', and findDefinition
 * cuts that id at the first colon. So a key must not contain a colon, and renaming one leaves
 * running processes with an id that no longer leads to their definition.
 */
const REQUESTS: [key: string, name: Title, more?: { isTest?: boolean }][] = [
  ['factorrContractProcess', ['保理合同审批流程', 'Factoring contract approval']],
  ['projectApproveFactor', ['保理项目审批流程', 'Factoring project approval']],
  ['sincerityApprovalProcess', ['诚意金审批流程', 'Earnest money approval']],
  ['manufactureadmittance', ['厂商准入流程', 'Admission of a manufacturer']],
  ['onHireApprovalProcess', ['起租审批流程', 'Start of a lease']],
  ['loanApprovalFactoring', ['保理放款审批流程', 'Factoring loan approval']],
  ['financingContract', ['融资合同审批流程', 'Financing contract approval']],
  ['refundOfAccountsProcess', ['账款退回流程', 'Refund of accounts']],

  ['businessOpportunityClient', ['商机客户审批流程', 'Approval of a prospect']],
  ['projectApprovalProcess', ['项目审批流程', 'Project approval']],
  ['projectReviewProcess', ['项目复议流程', 'Reconsideration of a project']],
  ['projectRecheckProcessTest', ['项目复审流程测试', 'Recheck of a project (test)'], { isTest: true }],
  ['projectApply', ['立项审批流程', 'Approval to begin a project']],
  ['projectApprovalTest', ['立项审查测试', 'Examination of a project (test)'], { isTest: true }],
  ['CustomerSpTest', ['商机客户审批流程测试', 'Approval of a prospect (test)'], { isTest: true }],
];

/**
 * Every row gets the same page and the same two steps, so a change here alters all these processes
 * at once. A row without a third element spreads undefined, which adds nothing; the test rows pass
 * on isTest. A process that needs a document, papers or other steps has to be written out by
 * itself.
 */
export const definitions = REQUESTS.map(([key, name, more]) =>
  approval({
    key,
    name,
    ...more,
    unit: ['request', ['申请信息', 'Request'], 'requests/Request'],
    steps: [
      [1, ['提交申请', 'Request'], ['Sales', 'BD', 'admin']],
      [2, ['部门负责人审批', 'Approval by the head of division'], ['SalesHead']],
    ],
  }),
);
