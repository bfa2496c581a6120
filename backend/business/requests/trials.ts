/*
 * Names who plays each request process through: first the one who makes the request, then the head
 * who approves it.
 */
import type { Trials } from '@backend/testing';

export const trials: Trials = {
  sincerityApprovalProcess: 'zhangwei zhoumin',
  manufactureadmittance: 'zhangwei zhoumin',
  refundOfAccountsProcess: 'zhangwei zhoumin',
  businessOpportunityClient: 'zhangwei zhoumin',
  projectReviewProcess: 'zhangwei zhoumin',
  projectRecheckProcessTest: 'admin zhoumin',
  projectApply: 'zhangwei zhoumin',
  projectApprovalTest: 'admin zhoumin',
  CustomerSpTest: 'admin zhoumin',
};
