/*
 * Lets the trial of the recognition process start with today as its day.
 */
import { withDates } from '@backend/exampleData/dates';
import type { Trials } from '@backend/testing';

export const trials: Trials = {
  assetsRecognitionProcess: { hands: 'lina hejun', given: { recognitionDate: withDates('{today}', new Date()) } },
};
