/*
 * Checks what is worked out once and kept, and how `withinLimit` builds on it. Each new finding
 * raises a count, and after a timeout that count decides whether another go is worthwhile. Some
 * tests therefore count calls, others spend real time.
 */
import { orderBy } from 'lodash-es';
import { expect, test } from 'vitest';
import { oncePerDocument, orderByShared, whenRead } from './finding';
import { withinLimit } from './pipelines';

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
  // Only the repeated call cost nothing. Another day, a missing customer and a new loan were each
  // worked out again.
  expect(worked).toBe(4);
});

test('rows find out what takes long when it is read, also as copies', () => {
  let found = 0;
  const row = whenRead({ id: 1 }, ['state', 'amount'], () => ({ state: 'open', amount: ++found }));
  expect(found).toBe(0);
  // Copying reads the fields and so starts the search. `found` is read last and is still 1, as
  // both copies share one result.
  expect([{ ...row }, structuredClone(row), found]).toEqual([
    { id: 1, state: 'open', amount: 1 },
    { id: 1, state: 'open', amount: 1 },
    1,
  ]);
});

test('rows stand as `orderBy` puts them, those without a value last', () => {
  const days = ['2027-02-01', undefined, '2026-12-31', '2027-02-01', '', undefined, '2026-12-31'];
  const rows = days.map((day, id) => ({ id, day }));
  expect(orderByShared(rows, 'day')).toEqual(orderBy(rows, 'day'));
});

test('a query that takes too long goes on from what is kept, and is ended when that is no more than before', () => {
  const busyFor = (time: number) => {
    const end = performance.now() + time;
    while (performance.now() < end);
  };
  const of = oncePerDocument((loan: { n: number }) => {
    busyFor(60);
    return loan.n;
  });
  const ofAll = () => {
    // Made once, outside the returned function: findings are kept by object, so a later go needs
    // the same loans.
    const loans = [1, 2, 3, 4, 5].map((n) => ({ n }));
    return () => loans.map((loan) => of(loan));
  };
  expect(() => withinLimit(ofAll(), 1, 200)).toThrow();
  // Five loans take 300 ms, more than one go allows, but each go keeps what it finished.
  expect(withinLimit(ofAll(), 5, 200)).toEqual([1, 2, 3, 4, 5]);
  let begun = 0;
  const endless = () => {
    begun += 1;
    busyFor(10_000);
  };
  expect(() => withinLimit(endless, 5, 200)).toThrow();
  expect(begun).toBe(1);
});
