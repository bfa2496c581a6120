/*
 * Checks working days and the handling of rates: which start days are free, which older rate a
 * change is measured against, how workbook rows are judged, and how the rate tables store and
 * answer. The checks on history and import work on plain lists, while the calendar and the tables
 * go through the test server and the store.
 */
import { expect, test } from 'vitest';
import { dispatch, getState } from '@/core/store';
import { startServer } from '@/testing';
import { getWeekdays } from './calendar';
import { previousOf, whyNot } from './pages/rates/history';
import { judge, ratesIn } from './pages/rates/importing';
import { kinds, type Rate } from './pages/rates/kinds';

const server = startServer();

// Both ends count. Saturday 14 February 2026 is a working day, as is Saturday 10 October, which
// makes three with the 8th and 9th. May 2031 gives its 22 plain weekdays, 1 May included.
test.each([
  ['2026-10-01', '2026-10-10', 3],
  ['2026-02-14', '2026-02-14', 1],
  ['2026-12-30', '2027-01-04', 3],
  ['2031-05-01', '2031-05-31', 22],
])('from %s to %s there are %d working days', async (startDate, endDate, days) => {
  expect(await getWeekdays({ startDate, endDate })).toBe(days);
});

test('a changed day counts at once', async () => {
  // A Tuesday and a Wednesday, so the count drops from 2 to 1 only if the saved holiday is heeded.
  const [date, next] = ['2030-03-05', '2030-03-06'];
  await dispatch({ type: 'mydate/apiUpdate', EditCard: { date, holiday: '1' } });
  expect(getState().mydate.listData).toContainEqual({ date, holiday: '1' });
  expect(await getWeekdays({ startDate: date, endDate: next })).toBe(1);
});

const on = (startDate: string, value = 1, of = 'USD'): Rate => ({ id: startDate, of, value, startDate });
const history = [on('2026-03-01'), on('2026-02-01'), on('2026-01-01')];
const february = history[1] as Rate;

// A series takes a new rate only after its newest, and a changed one only between its neighbours,
// here after 1 January and before 1 March. A table takes any day that no other rate holds.
test.each([
  ['a series', { isSeries: true }, '2026-03-01', undefined, false],
  ['a series', { isSeries: true }, '2026-03-02', undefined, true],
  ['a series', { isSeries: true }, '2026-02-01', february, true],
  ['a series', { isSeries: true }, '2026-01-01', february, false],
  ['a series', { isSeries: true }, '2026-03-01', february, false],
  ['a table', {}, '2026-02-15', undefined, true],
  ['a table', {}, '2026-02-01', undefined, false],
] as const)('%s %j takes a rate from %s on in place of %j: %s', (_, kind, startDate, before, isFree) => {
  // The rate being changed is left out, or its own day would count as taken.
  const others = history.filter((rate) => rate !== before);
  expect(whyNot(kind, others, startDate, before) === undefined).toBe(isFree);
});

test('a changed rate is compared with the next older one, not with itself or the newest', () => {
  const others = history.filter((rate) => rate !== february);
  expect(previousOf(others, '2026-02-01')?.startDate).toBe('2026-01-01');
});

test('a workbook is judged row by row; what is there already stays, another rate for the day takes its place', () => {
  const known = [on('2026-02-01', 7.1), on('2026-01-01', 7)];
  const row = (startDate: string, value: unknown, of = 'USD') => ({ of, startDate, value });
  const rows = judge([row('2026-01-01', 7), row('2026-02-01', 7.35), row('2026-03-01', 7.7)], ['USD'], known);
  // An equal value is known and isn't stored again; another value for the same day replaces that
  // row by its id. From 7 to 7.35 is 0.35, or 5 percent of 7.
  expect(rows.map(({ isKnown, replaces, wrong }) => [isKnown, replaces?.id, wrong])).toEqual([
    [true, undefined, undefined],
    [undefined, '2026-02-01', undefined],
    [undefined, undefined, undefined],
  ]);
  // The second is compared with the new value of the first.
  expect(ratesIn(rows, known)).toMatchObject([
    { id: '2026-02-01', value: 7.35, amplitude: 0.35, adjustmentRatio: 5 },
    { value: 7.7, amplitude: 0.35 },
  ]);
  // Wrong in turn: a currency that isn't offered, an unreadable date, and a value given as text.
  // Of two rows for the same day, the first stands and the second is refused.
  const wrong = [row('2026-01-01', 1, 'CNY'), row('1.1.', 1), row('2026-05-01', '7'), row('2026-04-01', 7)];
  const judged = judge([...wrong, row('2026-04-01', 7)], ['USD'], known);
  expect(judged.map((one) => Boolean(one.wrong))).toEqual([true, true, true, false, true]);
});

test('the tables answer the newest first, store all of a list or nothing, and say whose rate is in force', async () => {
  const { lprRate, exchangeRate } = kinds;
  const quote = (of: string, startDate: string) => ({ of, value: 2.9, startDate });
  await expect(lprRate.add([quote('0', '2026-01-20'), quote('1', '2025-05-20')])).rejects.toThrow('2025-05-20');
  // The first rate of the refused list was free to store, yet it is absent too.
  expect(await lprRate.read({ startDate: '2026-01-20' })).toEqual([]);
  await lprRate.add([quote('0', '2026-01-20'), quote('1', '2026-01-20')]);
  const [newest] = await lprRate.history('0');
  expect(newest).toMatchObject({ value: 2.9, amplitude: -0.1, startDate: '2026-01-20' });
  // The empty answer read above is still in the store: neither adding nor reading a history
  // touches the list.
  expect(getState().lprRate.lprRateList).toEqual([]);
  await lprRate.change({ ...(newest as Rate), value: 2.8 });
  expect((await lprRate.history('0'))[0]?.value).toBe(2.8);
  await lprRate.remove(newest as Rate);
  expect((await lprRate.history('0'))[0]?.startDate).toBe('2025-05-20');
  await expect(lprRate.remove(newest as Rate)).rejects.toThrow();

  const dollars = await exchangeRate.read({ of: 'USD', startDate: '2025-01-01', endDate: '2025-06-30' });
  expect(dollars).toMatchObject([{ startDate: '2025-01-02', amplitude: 0.0614 }]);
  await server.backend.fail({ path: '/api/param/exchangerate/condition', status: 500 });
  await expect(exchangeRate.read({})).rejects.toThrow();
  // The failed read leaves the one row of the read before it in the store.
  expect(getState().exchangeRate.rateList).toHaveLength(1);
});
