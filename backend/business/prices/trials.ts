/*
 * Lists who handles each price process, and the record that beginSpecialPrice or beginAssignment
 * needs to start.
 */
import type { Trials } from '@backend/testing';

export const trials: Trials = {
  specialPriceApply: { hands: 'zhangwei zhoumin songtao', given: { limitId: 'limit4' } },
  specialPriceApprove: { hands: 'zhangwei zhoumin songtao', given: { custId: 'cust1004' } },
  spriceSchema: 'zhangwei zhoumin',
};
