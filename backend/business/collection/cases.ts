import type { Case } from '@backend/story/playing';

export const cases: Case[] = [
  {
    id: 'process5b',
    process: 'LPCWaive',
    by: 'xulin',
    daysAgo: 3,
    context: {
      custId: 'cust1005',
      custName: '南京远途冷链物流有限公司',
      loanId: 'loan5b',
      waiveUniqueId: 'waive5b',
    },
    steps: [
      ['xulin', 'submit', 3],
      ['zhoumin', 'backSpecial', 1, '减免原因过于简单，请写明客户的还款计划。', 'xulin'],
    ],
  },
];
