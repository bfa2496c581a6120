/*
 * Checks the grouping of purchases by supplier and the standing derived from it, from nothing paid
 * to overpaid.
 */
import { expect, test } from 'vitest';
import { fundingBySupplier, standingOf } from './suppliers';

const purchases = [
  { supplierUniqueId: 'a', supplier: '甲', accessoryContractCount: 1_000_000 },
  { supplierUniqueId: 'b', supplier: '乙' },
  { supplierUniqueId: 'a', supplier: '甲', accessoryContractCount: 500_000 },
];
/**
 * The whole loan is far larger than any part, so a sum that took loanAmount in place of
 * chargeAmount would fail at once.
 */
const paid = (custId: string, chargeAmount: number) => ({ payeeInfo: { custId, chargeAmount }, loanAmount: 9_000_000 });

test.each([
  [[], [0, 1_500_000, '未放款']],
  [[paid('a', 0.5)], [0.5, 1_499_999.5, '未放款']],
  [[paid('a', 700_000.1)], [700_000.1, 799_999.9, '已部分放款']],
  [
    [paid('a', 1_000_000), paid('a', 500_000), paid('stranger', 1)],
    [1_500_000, 0, '已全部放款'],
  ],
  [[paid('a', 1_600_000)], [1_600_000, -100_000, '已全部放款']],
])('a supplier is paid its own part of each loan: %j', (loans, expected) => {
  const [first, second, ...more] = fundingBySupplier(purchases, loans);
  if (!first) throw new Error('there is no supplier');
  expect([first.totalLoanAmount, first.notLoanAmount, standingOf(first).text[0]]).toEqual(expected);
  // Supplier b has no amount and counts as 0. The empty rest shows that the payee "stranger"
  // didn't become a supplier.
  expect([first.contractList.length, second?.supplier, second?.totalContractAmount, more]).toEqual([2, '乙', 0, []]);
});
