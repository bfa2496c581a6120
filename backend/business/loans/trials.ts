/*
 * Gives what a trial run of each of six loan processes starts with, keyed by process: the users in
 * hands, the given values and, for the adjustment, the terms filled in.
 */
import type { Trials } from '@backend/testing';

/**
 * The users in hands are parted by spaces and may come twice, as chenjing does in
 * gradationDeliverApprovall.
 */
export const trials: Trials = {
  contractFinish: { hands: 'chenjing gaofei', given: { contractId: 'contract6' } },
  onHireApprovalProcess: { hands: 'zhangwei zhoumin', given: { loanUniqueId: 'loan10' } },
  gradationDeliverApprovall: { hands: 'chenjing gaofei chenjing', given: { factorUniqueId: 'contract5' } },
  contractAdjustProcessZQCZ: {
    hands: 'zhangwei zhoumin hejun hejun songtao',
    given: { contractUniqueId: 'contract10', loanId: 'loan10' },
    filledIn: { agreedRepayMent: [{ startTerm: 1, endTerm: 12, agreedPrincipal: 250_000 }] },
  },
  postLoanAmendment: { hands: 'zhangwei zhoumin gaofei', given: { custId: 'cust1001' } },
  earlyRepaymentProcess: { hands: 'zhangwei zhoumin gaofei', given: { loanUniqueId: 'loan1', term: '5' } },
};
