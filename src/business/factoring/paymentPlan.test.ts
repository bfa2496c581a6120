/*
 * Pins the limit at a planned payment of 800,000.00: exactly that much passes, and one cent more
 * is refused with the amount named.
 */
import { expect, test } from 'vitest';
import { startServer } from '@/testing';
import { paymentBeyondPlan } from './paymentPlan';

startServer({ user: 'huangbo' });

test.each([
  [800_000, undefined],
  [800_000.01, '付款金额不能超过合同计划的800,000.00'],
])('a payment of %d is refused with %s', async (payAmount, expected) => {
  const context = { factorUniqueId: 'contract3' };
  expect((await paymentBeyondPlan({ payAmount }, { context }))?.[0]).toBe(expected);
});
