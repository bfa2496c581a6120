/*
 * One lowest factoring rate, in force from the day of its writing.
 */
import { day, written } from '@backend/story/records';

export const examples = [
  written(
    'minimumFactoringRate',
    { minimumRate: 5.2, effectiveDate: day(-400), _isValidate: true },
    { by: 'admin', on: -400, schemaUniqueCode: 'MinimunFactoringRate' },
  ),
];
