/*
 * Example of a waiver in which the customer asks to be let off all late charges of four rents. The
 * rows are built first and their sum is then used for both amounts of the application, so rows and
 * totals cannot drift apart.
 */
import { day, written } from '@backend/story/records';
import { sumOf } from '@/core/money';

/** What the late rents of `loan5b` have cost by now. */
const waiveDetailList = (
  [
    [7, 95, 2460.5],
    [8, 65, 1673.75],
    [9, 35, 896],
    [10, 5, 127.25],
  ] as const
).map(([term, overdueDays, planReceInst]) => ({
  ...{ id: `receivable5bterm${term}`, term, planCollectDate: day(-overdueDays), overdueDays, planReceInst },
  applyWaiveAmountItem: planReceInst,
}));
/**
 * 2,460.50 + 1,673.75 + 896 + 127.25 = 5,157.50.
 */
const all = sumOf(waiveDetailList, 'planReceInst');

export const examples = [
  written(
    'waive5b',
    {
      ...{ custId: 'cust1005', loanId: 'loan5b', flowId: 'process5b', applyDate: day(-3), waiveUniqueId: 'waive5b' },
      ...{ contractCode: 'F00080015', loanNum: 'FK0007' },
      ...{ overdueAmount: all, applyWaiveAmount: all, waiveDetailList, reason: '客户困难。', _isValidate: true },
    },
    { by: 'xulin', on: -3 },
  ),
];
