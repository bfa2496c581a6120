/*
 * Exercises the amount rules of an application on plain form values: the plan that withPlan makes
 * is handed on to planFault, amountFault compares what is applied for with what was sold, and
 * amountsSold derives amounts from the rows. Several cases miss a limit by one cent, to pin down
 * where it begins.
 */
import { expect, test } from 'vitest';
import type { FormValues } from '@/core/documents';
import { planFault, withPlan } from './application';
import { amountFault, amountsSold, withOwnList } from './receivables';

/**
 * Adds up to 100, the amount applied for below, so a plan kept as it stands agrees with it.
 */
const PLANNED = [
  { payDate: '2026-03-01', payAmount: 60.05 },
  { payDate: '2026-06-01', payAmount: 39.95 },
];

test.each([
  [{ businessType: '0', ifMorePayment: '1' }, [['2026-02-01', 100]]],
  [{ businessType: '2', ifMorePayment: '0' }, [['2026-02-01', 100]]],
  [{ businessType: '2', ifMorePayment: '0', applicationAmount: undefined }, [['2026-02-01', 120]]],
  [
    { businessType: '2', ifMorePayment: '1' },
    [
      ['2026-03-01', 60.05],
      ['2026-06-01', 39.95],
    ],
  ],
])('what %o plans', (fields, plan) => {
  // A case that sets applicationAmount to undefined overrides the 100, and the payment falls back
  // to the 120 transferred.
  const amounts = { applicationAmount: 100, accountsReceivableTransfer: 120, startDate: '2026-02-01' };
  const saved = withPlan({ ...amounts, grantPlan: PLANNED, ...fields });
  expect((saved.grantPlan as typeof PLANNED).map((one) => [one.payDate, one.payAmount])).toEqual(plan);
  // Type '2' lifts the exemption of type '0', so in the first case the single payment of 100 is
  // really compared with the amount applied for.
  expect(planFault({ ...saved, businessType: '2' })).toBeUndefined();
});

/**
 * Both lists come to 100.5, so 100.51 is one cent too much; they differ only in the field that
 * holds the amount.
 */
const SOLD = [{ amount: 60 }, { amount: 40.5 }];
const SOLD_ONCE = [{ FFAmount: 60 }, { FFAmount: 40.5 }];

test.each([
  ['a part of what was sold', { businessType: '0', applicationAmount: 100, accountsReceivableList1: SOLD }, ''],
  ['nothing sold', { businessType: '0', applicationAmount: 100 }, '请填写应收账款'],
  ['rows without amounts', { businessType: '0', applicationAmount: 100, accountsReceivableList1: [{ no: 1 }] }, ''],
  ['more than was sold', { businessType: '1', applicationAmount: 100.51, accountsReceivableList1: SOLD }, '不能超过'],
  ['more than is sold once', { applicationAmount: 100.51, accountsReceivableListThird3: SOLD_ONCE }, '不能超过'],
  ['what will be sold later', { businessType: '2', applicationAmount: 100 }, ''],
])('an application for %s', (_, formData, fault) => expect(amountFault(formData)?.[0] ?? '').toContain(fault));

test('nobody applies for more than is left of the limit', () => {
  const faultOf = (amountAcailable?: number) =>
    planFault({ ifMorePayment: '0', applicationAmount: 100, amountAcailable });
  // 100 against 99.99 is refused, exactly 100 passes, and an unknown limit isn't checked.
  expect([faultOf(99.99)?.[0], faultOf(100), faultOf()]).toEqual(['申请金额不能超过可用额度', undefined, undefined]);
});

test('several payments come to what was applied for, and are no more than have conditions', () => {
  // Thirteen payments of 1 match the 13 applied for, so it is their number that is refused, not
  // their sum.
  const tooMany = Array.from({ length: 13 }, () => ({ payAmount: 1 }));
  expect(planFault({ ifMorePayment: '1', applicationAmount: 13, grantPlan: tooMany })?.[0]).toBe('放款计划最多12笔');
  expect(
    planFault({ businessType: '1', ifMorePayment: '1', applicationAmount: 100.01, grantPlan: PLANNED }),
  ).toBeDefined();
});

test.each([
  [{ businessType: '2', discount: 2 }, [600, 588]],
  // The discount is taken off in whole percents.
  [{ businessType: '2', discount: 1.25 }, [600, 594]],
  [{ businessType: '2', accountsReceivableListThird3: [] }, [undefined, undefined]],
  [{ businessType: '1', accountsReceivableListThird3: undefined, accountsReceivableList1: SOLD }, [50, 100.5]],
])('%o applies for and transfers %o', (fields, amounts) => {
  const rows = [{ FFAmount: 100 }, { FFAmount: 200 }, { FFAmount: 300 }];
  const formData = { applicationAmount: 50, accountsReceivableListThird3: rows, ...fields };
  // The derived amounts are laid over the form, so an undefined one clears the 50 typed before.
  // With type '1' the 50 stays, and only the transfer becomes 100.5.
  const { applicationAmount, accountsReceivableTransfer } = { ...formData, ...amountsSold(formData) } as FormValues;
  expect([applicationAmount, accountsReceivableTransfer]).toEqual(amounts);
});

test('what was sold once before it had a list of its own is found in that', () => {
  const stored = { businessType: '2', accountsReceivableList1: [{ invoiceNo: '1', amount: 5 }] };
  expect(withOwnList(stored)).toEqual({
    businessType: '2',
    accountsReceivableListThird3: [{ invoiceNo: '1', FFAmount: 5 }],
  });
  const others = { ...stored, businessType: '1' };
  // Other kinds get the very same object back, not a copy.
  expect(withOwnList(others)).toBe(others);
});
