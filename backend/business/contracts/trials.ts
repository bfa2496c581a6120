/*
 * Holds the data for trying out the contract processes, keyed by process: who handles it in turn,
 * what it starts from and what is filled in on the way. A user who acts again is named again in
 * hands.
 */
import type { Trials } from '@backend/testing';

/**
 * Values have to fit together: the drawdown's single payment of 1000 equals its applicationAmount,
 * and contract5 must be in force, not closed and no lease, or canBeSupplemented turns it down.
 */
export const trials: Trials = {
  leaseContractProcess: {
    hands: 'zhangwei zhaolei gaofei',
    given: { projectUniqueId: 'project6' },
    filledIn: { principal: 1000 },
  },
  factorrContractProcess: {
    hands: 'huangbo zhaolei gaofei',
    given: { projectUniqueId: 'project3', businessType: '1' },
    filledIn: { principal: 1000 },
  },
  drawdown: {
    hands: 'huangbo chenjing gaofei chenjing gaofei',
    given: { LimitUniqueId: 'limit4' },
    filledIn: {
      applicationAmount: 1000,
      startDate: '2099-01-15',
      grantPlan: [{ payAmount: 1000 }],
      confirmButton: '1',
    },
  },
  paymentTermsFulfilled: {
    hands: 'chenjing gaofei',
    given: { factorUniqueId: 'contract3', grantCount: '3' },
    filledIn: { riskConditionList: [] },
  },
  SupplementaryAgreement: { hands: 'huangbo chenjing gaofei', chosen: { factorUniqueId: 'contract5' } },
  contractAccessoryProcess: { hands: 'zhaolei gaofei chenjing', chosen: { creditUniqueId: 'limit5' } },
  GuaranteeContractRenewal: { hands: 'zhangwei zhaolei chenjing', chosen: { contractListUniqueId: 'accessorylist6' } },
};
