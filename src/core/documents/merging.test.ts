/*
 * Runs the three-way merge of form values on small documents and compares whole results. What one
 * side changed is taken over; what both changed differently keeps the value of `mine` and is
 * disputed. Later tests trace a dispute to its field and account for a write whose answer was
 * lost.
 */
import { expect, test } from 'vitest';
import { disputesIn, mergeChanges, withArrived } from './merging';

const row = (id: string, amount: number, note?: string) => ({ id, amount, note });
const before = {
  name: 'Ace',
  phone: '1',
  address: { city: 'Wuxi', street: 'A' },
  rows: [row('1', 1), row('2', 2), row('3', 3)],
};

test('what two people changed in the same document is put together', () => {
  const mine = {
    ...before,
    name: '',
    address: { city: 'Suzhou', street: 'A' },
    rows: [row('1', 9), row('2', 2), row('4', 4)],
  };
  // Row 1 gets 9 from one side and 'x' from the other. Rows 2 and 3 are each deleted by one side
  // and unchanged on the other, so both go.
  const theirs = {
    ...before,
    phone: '2',
    address: { city: 'Wuxi', street: 'B' },
    rows: [row('1', 1, 'x'), row('3', 3), row('5', 5)],
  };
  expect(mergeChanges(before, mine, theirs)).toEqual({
    data: {
      name: '',
      phone: '2',
      address: { city: 'Suzhou', street: 'B' },
      rows: [row('1', 9, 'x'), row('4', 4), row('5', 5)],
    },
    disputed: [],
  });
});

test('rows keep their order, and no row is taken for another one with the same id', () => {
  // As keys of a record these ids would come out as 7, 12.
  const rows = [row('12', 1), row('7', 2)];
  const mine = { rows: [row('12', 5), row('7', 2)] };
  const theirs = { rows: [row('12', 1), row('7', 2, 'x'), row('3', 3)] };
  expect(mergeChanges({ rows }, mine, theirs).data.rows).toEqual([row('12', 5), row('7', 2, 'x'), row('3', 3)]);
  // With an id used twice, rows can't be matched, so the list is disputed as a whole.
  const twice = [row('1', 1), row('1', 2)];
  const changed = { rows: [row('1', 1), row('1', 3)] };
  expect(mergeChanges({ rows: twice }, changed, { rows: [row('1', 4), row('1', 2)] })).toEqual({
    data: changed,
    disputed: ['rows'],
  });
});

test.each([
  ['another value', { name: 'Bee' }, { name: 'Cee' }],
  ['a changed row that is gone', { rows: [row('1', 7)] }, { rows: [row('2', 2)] }],
])('%s is disputed', (_, mine, theirs) => {
  const merged = mergeChanges(before, { ...before, ...mine }, { ...before, ...theirs });
  expect(merged).toEqual({ data: { ...before, ...mine }, disputed: Object.keys(mine) });
});

test('a write of one’s own whose answer was lost is no change by somebody else', () => {
  const there = { ...before, name: 'Sent', phone: '2' };
  // The name stands there as it was sent, so 'Sent' becomes the known state; the phone stays known
  // as '1', against '3' and '2'.
  const known = withArrived(before, { ...before, name: 'Sent' }, there);
  expect(mergeChanges(known, { ...before, name: 'Typed since', phone: '3' }, there).disputed).toEqual(['phone']);
});

test('a dispute names the row and its field, and what stands there on both sides', () => {
  const mine = { ...before, name: 'Bee', rows: [row('1', 7), row('2', 2), row('3', 3)] };
  // Row 2 is deleted here but unchanged in `mine`, which is no dispute.
  const theirs = { ...before, name: 'Cee', phone: '2', rows: [row('1', 8), row('3', 3)] };
  expect(disputesIn(before, mine, theirs)).toEqual([
    { path: ['name'], mine: 'Bee', theirs: 'Cee' },
    { path: ['rows', '1', 'amount'], mine: 7, theirs: 8 },
  ]);
});
