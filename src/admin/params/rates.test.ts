import { expect, test } from 'vitest';
import { startServer } from '@/testing';
import { getWeekdays } from './calendar';

startServer();

test.each([
  ['2026-10-01', '2026-10-10', 3],
  ['2026-02-14', '2026-02-14', 1],
  ['2026-12-30', '2027-01-04', 3],
  ['2031-05-01', '2031-05-31', 22],
])('from %s to %s there are %d working days', async (startDate, endDate, days) => {
  expect(await getWeekdays({ startDate, endDate })).toBe(days);
});
