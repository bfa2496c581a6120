/*
 * Gives the introducerAccess process four names for its trials, separated by spaces.
 */
import type { Trials } from '@backend/testing';

export const trials: Trials = {
  introducerAccess: 'wutong zhoumin lina hejun',
};
