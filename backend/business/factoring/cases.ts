/*
 * Sets up one further-payment process for the third payment of contract3, with no steps played;
 * its payoutId names the example payment payout3c.
 */
import type { Case } from '@backend/story/playing';

export const cases: Case[] = [
  {
    id: 'process3c',
    process: 'factoringFurtherPayment',
    by: 'huangbo',
    daysAgo: 1,
    context: {
      custId: 'cust1003',
      custName: '苏州澄明医疗器械有限公司',
      factorUniqueId: 'contract3',
      grantCount: '3',
      payoutId: 'payout3c',
      projectUniqueId: 'project3',
      limitId: 'limit3',
    },
    steps: [],
  },
];
