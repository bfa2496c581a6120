/*
 * Names the users who act in the trial of each lending process, as many as it has steps; loans
 * also need a contract.
 */
import type { Trials } from '@backend/testing';

export const trials: Trials = {
  loanApprovalProcess: {
    hands: 'zhangwei zhoumin gaofei',
    given: { contractUniqueId: 'contract10' },
    leavesNothing: true,
  },
  acceptanceApproval: 'zhangwei zhoumin',
  loanApprovalFactoring: {
    hands: 'huangbo zhoumin gaofei',
    given: { contractUniqueId: 'contract5b' },
    leavesNothing: true,
  },
};
