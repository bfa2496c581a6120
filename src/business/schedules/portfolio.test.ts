/*
 * Checks the lines of the overdue report for one planned collection of 100 at a time, seen from
 * 2026-04-30, and the totals added to them. The planned helper makes the collection and came the
 * sums booked against it; the table lists the expected lines by day, sum, open amount, days
 * overdue and bucket.
 */
import { expect, test } from 'vitest';
import { getOverdueReportList, type PlannedCollection, withTotals } from './portfolio';

const planned = (
  planCollectDate: string,
  collectedAmount: number,
  collectItemInfo: PlannedCollection['collectItemInfo'] = [],
  preStatus?: string,
): PlannedCollection => ({
  term: 1,
  planCollectAmount: 100,
  debt: { planCollectDate, planCollectAmount: 100, collectedAmount, preStatus },
  collectItemInfo,
});
const came = (itemId: string, thisCollectDate: string, thisCollectAmount: number, more = {}) => ({
  ...{ itemId, thisCollectDate, thisCollectAmount, amountType: '1' },
  ...more,
});

// Due on 1 March, a part paid on 31 March is 30 days late, and the rest is 60 days late on the day
// of the report. In the first case type 8 lowers what is open and type 9 doesn't: 100 − 60 − 30 =
// 10.
test.each<[string, PlannedCollection, unknown[][]]>([
  [
    'what was waived is open no more, and what was written off is; neither came in',
    planned('2026-03-01', 60, [
      came('a', '2026-03-31', 60),
      came('b', '2026-04-01', 40, { amountType: '9' }),
      came('c', '2026-04-02', 30, { amountType: '8' }),
    ]),
    [
      ['2026-03-31', 60, 0, 30, '1'],
      ['-', 0, 10, 60, '2'],
    ],
  ],
  [
    'a part that came in, and the rest',
    planned('2026-03-01', 60, [came('a', '2026-03-31', 60)]),
    [
      ['2026-03-31', 60, 0, 30, '1'],
      ['-', 0, 40, 60, '2'],
    ],
  ],
  ['not due yet', planned('2026-05-01', 0), [['-', 0, 0, 0, '00']]],
  [
    'not due yet, with a late charge only',
    planned('2026-05-01', 0, [came('a', '2026-04-01', 5, { amountType: '3' })]),
    [['-', 0, 0, 0, '00']],
  ],
  [
    'one sum, booked in two parts',
    planned('2026-03-01', 100, [came('a', '2026-03-01', 60), came('a', '2026-03-01', 40)]),
    [['2026-03-01', 100, 0, 0, '00']],
  ],
  [
    'paid after the day of the report',
    planned('2026-04-29', 100, [came('a', '2026-05-04', 100)]),
    [['-', 0, 100, 1, '1']],
  ],
  [
    'booked back',
    planned('2026-04-29', 0, [came('a', '2026-04-29', 100, { reverseState: '1' })]),
    [['-', 0, 100, 1, '1']],
  ],
  ['not paid out yet', planned('2026-03-01', 0, [], '0'), []],
])('%s', (_, row, lines) => {
  const report = getOverdueReportList([row], '2026-04-30');
  expect(
    report.map((line) => [
      line.thisCollectDate,
      line.thisCollectAmount,
      line.overduePayment,
      line.overdueDays,
      line.longesOverdueBucket,
    ]),
  ).toEqual(lines);
  // The totals stand behind the last line and count the plan once, 100 even where it fills two
  // lines. An empty report gets none.
  expect(withTotals(report)[report.length]).toEqual(
    lines.length ? expect.objectContaining({ planCollectAmount: 100 }) : undefined,
  );
});
