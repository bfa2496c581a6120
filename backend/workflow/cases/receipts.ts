/*
 * A single sample margin return as data: three submits by different users, 8, 7 and 6 days ago,
 * with the remaining margin as text.
 */
import type { Case } from '../cases';

export const cases: Case[] = [
  {
    id: 'process6',
    process: 'marginReturn',
    by: 'zhangwei',
    daysAgo: 8,
    context: {
      custId: 'cust1006',
      custName: '苏州安和妇儿医院有限公司',
      contractId: 'contract6',
      loanId: 'loan6',
      payoutId: 'payout6b',
      marginRemain: '120000.00',
    },
    steps: [
      ['zhangwei', 'submit', 8],
      ['chenjing', 'submit', 7, '合同已提前结清，无未了事项。'],
      ['lina', 'submit', 6, '无欠款，同意退还。'],
    ],
  },
];
