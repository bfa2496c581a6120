/*
 * Lists users, separated by spaces, under the key of the rating approval.
 */
import type { Trials } from '@backend/testing';

export const trials: Trials = {
  RatingApproval: 'zhangwei lina hejun tangli songtao',
};
