/*
 * Runs algorithmSegmentValidate over segments and quotations, and looks only at the boolean it
 * returns, not at the wording of the notice.
 */
import { expect, test, vi } from 'vitest';
import { algorithmSegmentValidate } from './quotationChecks';

/**
 * Twelve is a whole multiple of three and a rate level is set, so this one passes where the whole
 * term is 12.
 */
const SEGMENT = { leasePeriod: 12, rentalFrequency: 3, rateType: '1', referenceRate: '0', rateLevel: '2' };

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
