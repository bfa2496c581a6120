/*
 * Supplies one example process without steps, whose begin opens factoring checks on a customer for
 * the calendar quarter of the start day.
 */
import { beginChecks } from '@backend/business/collection/checks';
import type { Case } from '@backend/story/playing';

export const cases: Case[] = [
  {
    id: 'process5c',
    process: 'afterRentCheckProcess',
    by: 'makai',
    daysAgo: 2,
    context: { custId: 'cust1005', custName: '南京远途冷链物流有限公司', loanId: 'loan5' },
    begin: (start) => {
      // getMonth counts from 0: May gives 4, and (4 + 1) / 3 rounds up to quarter 2.
      const [checkYear, checkQuarter] = [
        String(start.now.getFullYear()),
        String(Math.ceil((start.now.getMonth() + 1) / 3)),
      ];
      return beginChecks({
        ...start,
        context: { custId: 'cust1005', checkYear, checkQuarter, checkKind: 'factoring' },
      });
    },
    steps: [],
  },
];
