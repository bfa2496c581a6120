/** The lowest margins that prices may have, in percent. */
import { day, written } from '@backend/story/records';

const MARGINS = [
  [-200, 2.1],
  [15, 2.3],
] as const;

export const examples = MARGINS.map(([from, referenceData], at) =>
  written(`margin${at + 1}`, { referenceData, effectiveDate: day(from), state: '1' }, { by: 'tangli', on: -200 }),
);
