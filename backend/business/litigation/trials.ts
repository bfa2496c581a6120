/*
 * Gives the users and the customer for trying out lawsuitApplication.
 */
import type { Trials } from '@backend/testing';

export const trials: Trials = {
  lawsuitApplication: { hands: 'xulin zhaolei hejun', given: { custId: 'cust1005' } },
};
