/*
 * Two example processes about one customer: a waiver that was sent back to its applicant, and a
 * check after the payout that has just begun and has no steps yet.
 */
import type { Case } from '@backend/story/playing';
import { beginChecks } from './checks';

const about = { custId: 'cust1005', custName: '南京远途冷链物流有限公司' };

export const cases: Case[] = [
  {
    id: 'process5b',
    process: 'LPCWaive',
    by: 'xulin',
    daysAgo: 3,
    context: { ...about, loanId: 'loan5b', waiveUniqueId: 'waive5b' },
    steps: [
      ['xulin', 'submit', 3],
      ['zhoumin', 'backSpecial', 1, '减免原因过于简单，请写明客户的还款计划。', 'xulin'],
    ],
  },
  {
    id: 'process5c',
    process: 'afterRentCheckProcess',
    by: 'makai',
    daysAgo: 2,
    context: { ...about, loanId: 'loan5' },
    // The context is built anew here, so the loan above is not handed on to beginChecks.
    begin: ({ now, ...start }) => {
      // getMonth counts from 0: May gives 4, and (4 + 1) / 3 rounds up to quarter 2.
      const [checkYear, checkQuarter] = [String(now.getFullYear()), String(Math.ceil((now.getMonth() + 1) / 3))];
      return beginChecks({ ...start, now, context: { ...about, checkYear, checkQuarter, checkKind: 'factoring' } });
    },
    steps: [],
  },
];
