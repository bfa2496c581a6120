/*
 * Covers the calendar helpers at their edges: leap days, month ends, the turn of the year and
 * dates that are missing or unreadable. The device's time is fixed for each test and released
 * afterwards, because several helpers count from today. The last test registers a user and nothing
 * here removes it, so the tests before it run without a business date.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { businessDate, setDeviceTime } from './clock';
import { addDate, addMonths, getDateCondition, getDateDiff, getMaxDayOfMonth, getMonthRange } from './dateUtil';
import { defineModel } from './store';

// Half an hour before the new year, in local time: the next month already lies in 2027.
beforeEach(() => setDeviceTime(() => new Date(2026, 11, 31, 23, 30).getTime()));
afterEach(() => setDeviceTime());

// Only an undefined date means today, here 2026-12-31; the empty text stays no date. Amounts may
// come as texts.
test.each([
  ['2024-01-31', 1, '2024-02-29'],
  ['2023-01-31', '1', '2023-02-28'],
  ['2024-03-31', '-1', '2024-02-29'],
  [undefined, 1, '2027-01-31'],
  ['', 1, 'Invalid Date'],
])('%s moved by %s months is %s', (date, amount, result) => expect(addMonths(date, amount)).toBe(result));

test.each([
  ['2024-03-01', '-1', 'days', 'YYYY-MM-DD', '2024-02-29'],
  ['2024-02-29', 1, 'years', 'YYYY-MM', '2025-02'],
  ['2024-02-29 23:59:30', 45, 'minutes', 'YYYY-MM-DD HH:mm:ss', '2024-03-01 00:44:30'],
] as const)('%s moved by %s %s', (date, amount, unit, pattern, result) =>
  expect(addDate(date, amount, unit, pattern)).toBe(result),
);

// The count includes the current month, and the next is added: 3 gives offsets -2 to 1, and 0
// leaves just the next month.
test('months around today', () => {
  expect(getMonthRange(3)).toEqual(['2026-10', '2026-11', '2026-12', '2027-01']);
  expect(getMonthRange(0)).toEqual(['2027-01']);
  expect([getMaxDayOfMonth('2023-02-10'), getMaxDayOfMonth('2024-02-10')]).toEqual([28, 29]);
});

describe('the condition for a period', () => {
  // Takes the bare day out of each stage, whichever operator it stands under; the operators have a
  // test of their own below.
  const bounds = (formData: object) =>
    getDateCondition({ formData, dateField: 'date' }).map((stage) => Object.values(stage.$match.date ?? {})[0]);

  // A quarter borrows the other bound's year, a unit of years ignores quarters, and with no year
  // at all the device's year serves for both bounds.
  test.each([
    [
      { dateUnit: 'quarter', startYear: 2023, startQuarter: 'B', endYear: 2024, endQuarter: 'C' },
      ['2023-04-01', '2024-09-30'],
    ],
    [{ dateUnit: 'quarter', startYear: 2023, endQuarter: 'A' }, ['2023-01-01', '2023-03-31']],
    [{ dateUnit: 'quarter', endYear: 2024, startQuarter: 'D' }, ['2024-10-01', '2024-12-31']],
    [{ dateUnit: 'quarter', startYear: 2023 }, ['2023-01-01']],
    [{ dateUnit: 'year', endYear: 2024, endQuarter: 'A' }, ['2024-12-31']],
    [{ dateUnit: 'year' }, ['2026-01-01', '2026-12-31']],
    [{ dateUnit: 'month', startYear: 2023 }, []],
  ])('%j', (formData, days) => expect(bounds(formData)).toEqual(days));

  test('tells lower from upper bound', () => {
    expect(
      getDateCondition({ formData: { dateUnit: 'year', startYear: 2023, endYear: 2024 }, dateField: 'a.b' }),
    ).toEqual([{ $match: { 'a.b': { $gte: '2023-01-01' } } }, { $match: { 'a.b': { $lte: '2024-12-31' } } }]);
  });
});

// Both ends count from the start of their day, so two hours across midnight make one day. From 15
// January to 20 March two whole months reach 15 March, and the five days left make it three.
test.each([
  ['days', '2024-01-01', '2024-03-01', 60],
  ['days', '2024-01-01 23:00:00', '2024-01-02 01:00:00', 1],
  ['months', '2024-01-31', '2024-02-29', 1],
  ['months', '2024-01-15', '2024-03-15', 2],
  ['months', '2024-01-15', '2024-03-20', 3],
  ['months', '2024-03-20', '2024-01-15', -2],
  ['years', '2024-01-15', '2025-01-16', 2],
  ['days', '2024-01-01', undefined, ''],
  ['days', 'soon', '2024-01-01', ''],
] as const)('%s from %s to %s: %s', (unit, start, end, result) => expect(getDateDiff(unit, start, end)).toBe(result));

// The time is cut off the user's date, and the device's day no longer counts.
test("today is the server's business date once it is known", () => {
  expect(businessDate()).toBe('2026-12-31');
  const user = { state: { currentDate: '2026-12-30 00:00:00' }, reducers: {}, effects: {} };
  defineModel('user' as never, user as never);
  expect(businessDate()).toBe('2026-12-30');
  vi.spyOn(console, 'warn').mockReturnValue();
  expect(getDateCondition({ dateField: 'date' })).toEqual([]);
});
