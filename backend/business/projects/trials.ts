/*
 * Lists for each process who acts, step by step, with a name repeated where the same user acts
 * again.
 */
import type { Trials } from '@backend/testing';

export const trials: Trials = {
  projectApproval: 'zhangwei zhoumin hejun hejun tangli songtao hejun',
  projectAdjustApprovalProcess: {
    hands: 'zhangwei zhoumin lina hejun hejun tangli songtao hejun',
    chosen: { projectUniqueId: 'project2' },
  },
  projectApprovalProcess: 'zhangwei zhoumin lina hejun hejun tangli songtao hejun lina',
  projectApproveFactor: 'zhangwei zhoumin',
};
