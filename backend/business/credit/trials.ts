/*
 * Lists for each credit flow the user names for its trial, separated by spaces, and for flows on
 * an existing limit also the one chosen; a name may come twice.
 */
import type { Trials } from '@backend/testing';

export const trials: Trials = {
  customerAssessApply: 'zhangwei zhoumin lina',
  newCreditApproval: 'zhangwei zhoumin lina hejun chenjing',
  LimitAddition: { hands: 'huangbo zhoumin lina hejun chenjing', chosen: { limitIds: 'limit4' } },
  LimitAmend: { hands: 'huangbo zhoumin lina hejun chenjing', chosen: { limitIds: 'limit4' } },
  LimitAnnualReview: { hands: 'huangbo lina hejun tangli songtao zhoumin hejun', chosen: { limitIds: 'limit4' } },
};
