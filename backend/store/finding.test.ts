import { expect, test } from 'vitest';
import { oncePerDocument, whenRead } from './finding';

test('what comes from several documents is worked out again when one of them, or the day, is another one', () => {
  let worked = 0;
  const of = oncePerDocument((loan: { n: number }, customer: object | undefined, day: string) => {
    worked += 1;
    return { n: loan.n, customer, day };
  });
  const [loan, customer] = [{ n: 1 }, {}];
  const first = of(loan, customer, 'today');
  expect(of(loan, customer, 'today')).toBe(first);
  expect(of(loan, customer, 'tomorrow')).toEqual({ n: 1, customer, day: 'tomorrow' });
  expect(of(loan, undefined, 'tomorrow').customer).toBeUndefined();
  expect(of({ n: 2 }, undefined, 'tomorrow').n).toBe(2);
  expect(worked).toBe(4);
});

test('rows find out what takes long when it is read, also as copies', () => {
  let found = 0;
  const row = whenRead({ id: 1 }, ['state', 'amount'], () => ({ state: 'open', amount: ++found }));
  expect(found).toBe(0);
  expect([{ ...row }, structuredClone(row), found]).toEqual([
    { id: 1, state: 'open', amount: 1 },
    { id: 1, state: 'open', amount: 1 },
    1,
  ]);
});
