/*
 * Runs the check on a quotation's segments with console warnings mocked, first for its yes or no,
 * then for the text it tells.
 */
import { expect, test, vi } from 'vitest';
import { algorithmSegmentValidate } from './quotationChecks';

const SEGMENT = { leasePeriod: 12, rentalFrequency: 3, rateType: '1', referenceRate: '0', rateLevel: '2' };

// In the sixth row rate level "2" doesn't help, since reference rate "1" asks for `lprrateLevel`.
// In the last, rate type "0" needs no level.
test.each([
  [[], {}, false],
  [[SEGMENT, SEGMENT], { leasePeriod: '24', algTemplate: '8' }, false],
  [[SEGMENT], { leasePeriod: 36, algTemplate: '8' }, true],
  [[{ ...SEGMENT, rentalFrequency: 5 }], { leasePeriod: 12 }, true],
  [[{ ...SEGMENT, leasePeriod: '' }], { leasePeriod: 0 }, true],
  [[{ ...SEGMENT, referenceRate: '1' }], { leasePeriod: 12, rateSubsection: '1' }, true],
  [[{ ...SEGMENT, rateType: '0', rateLevel: '' }], { leasePeriod: 12, rateSubsection: '1' }, false],
])('the segments %j of %j are refused: %s', (dataSource, quotation, isRefused) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  expect(algorithmSegmentValidate({ dataSource, quotation })).toBe(isRefused);
});

test('one notice names all segments at fault', () => {
  const told = vi.spyOn(console, 'warn').mockReset();
  // The terms add up to 22, so only faults of single segments remain: 0 counts as empty, not as
  // uneven, and 10 is no multiple of 3.
  const dataSource = [{ ...SEGMENT, leasePeriod: 0 }, SEGMENT, { ...SEGMENT, leasePeriod: 10 }];
  algorithmSegmentValidate({ dataSource, quotation: { leasePeriod: 22 } });
  expect(told.mock.calls.map((call) => call.at(-1))).toEqual([
    '租期应该大于0（第[1]段）；每段租期应是租金收取频次的整倍数（第[3]段）',
  ]);
});
