import { expect, test } from 'vitest';
import { planFault, withPlan } from './application';
import { amountFault } from './kinds';
import { linkCalc } from './plugins/drawdowns';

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
  const amounts = { applicationAmount: 100, accountsReceivableTransfer: 120, startDate: '2026-02-01' };
  const saved = withPlan({ ...amounts, grantPlan: PLANNED, ...fields });
  expect((saved.grantPlan as typeof PLANNED).map((one) => [one.payDate, one.payAmount])).toEqual(plan);
  expect(planFault({ ...saved, businessType: '2' })).toBeUndefined();
});

const SOLD = [{ amount: 60 }, { amount: 40.5 }];

test.each([
  ['the sum of what was sold', { businessType: '0', applicationAmount: 100.5, accountsReceivableList1: SOLD }, ''],
  ['a part of it', { businessType: '0', applicationAmount: 100, accountsReceivableList1: SOLD }, '不一致'],
  ['nothing sold', { businessType: '0', applicationAmount: 100 }, '请填写应收账款'],
  ['a part for a seller', { businessType: '1', applicationAmount: 100, accountsReceivableList1: SOLD }, ''],
  ['more than was sold', { businessType: '1', applicationAmount: 100.51, accountsReceivableList1: SOLD }, '不能超过'],
  ['what will be sold later', { businessType: '2', applicationAmount: 100 }, ''],
])('an application for %s', (_, formData, fault) => expect(amountFault(formData)?.[0] ?? '').toContain(fault));

test('several payments come to what was applied for, and are no more than have conditions', () => {
  const tooMany = Array.from({ length: 13 }, () => ({ payAmount: 1 }));
  expect(planFault({ ifMorePayment: '1', applicationAmount: 13, grantPlan: tooMany })?.[0]).toBe('放款计划最多12笔');
  expect(
    planFault({ businessType: '1', ifMorePayment: '1', applicationAmount: 100.01, grantPlan: PLANNED }),
  ).toBeDefined();
});

test('a debtor’s discount is taken off in whole percents', () => {
  const rows = [{ amount: 600 }, { amount: 400 }];
  const applied = (discount: number) =>
    linkCalc?.receivablesApplied?.({ changedValue: rows, formData: { discount } } as never, {} as never);
  expect([applied(2), applied(1.25)]).toEqual([
    [1000, 980],
    [1000, 990],
  ]);
});
