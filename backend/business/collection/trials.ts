/*
 * Holds sample starts for five processes, with the people who take part and the context given. The
 * custEntity of caseTransfer has the hyphenated form that beginTransfer takes apart.
 */
import type { Trials } from '@backend/testing';

export const trials: Trials = {
  afterRentCheckProcess: {
    hands: 'xulin zhoumin',
    given: { custIdList: 'cust1001,cust1002', checkYear: '2026', checkQuarter: '4' },
  },
  JoxWaive: { hands: 'xulin zhaolei xulin', given: { custIdList: 'cust1005,cust1003' } },
  caseTransfer: { hands: 'xulin hejun', given: { custEntity: 'cust1005-95-1-20270101' } },
  LPCWaive: { hands: 'xulin zhoumin tangli', given: { loanId: 'loan3' } },
  liquDamaRelief: { hands: 'xulin zhoumin tangli', given: { contractId: 'contract5' } },
};
