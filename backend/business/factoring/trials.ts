/*
 * Gives the factoring process five users and one planned payment.
 */
import type { Trials } from '@backend/testing';

export const trials: Trials = {
  factoringFurtherPayment: {
    hands: 'zhangwei zhoumin lina hejun chenjing',
    given: { factorUniqueId: 'contract4', grantCount: '2' },
  },
};
