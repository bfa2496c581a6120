/*
 * Supplies trial data for the three manufacturer approvals: starting values, and as many hands as
 * the process has steps.
 */
import type { Trials } from '@backend/testing';

export const trials: Trials = {
  manufactureProjectApproval: { hands: 'zhangwei zhoumin', given: { custId: 'cust1007' } },
  manufactureLoanApproval: { hands: 'zhangwei gaofei', given: { projectUniqueId: 'project9' } },
  manufactureChargeApproval: { hands: 'zhangwei zhoumin wangqiang', given: { loanIds: 'moreloan1' } },
};
