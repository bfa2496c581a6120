/*
 * Answers the open dues as one row per payer, day and contract, within the payment numbers asked
 * for.
 */
import type { StoredQuery } from '@backend/server/contract';
import { adviceRowsByContract } from '../advices';

/** The same by contract, for files of single contracts. */
export const query: StoredQuery = (values, { store }) => {
  // Dates are compared as text and the last day is included: 2024-05-31 keeps that day and drops
  // 2024-06-01. Without a date there is no limit.
  const until = String(values['queryFormData.collectedDateEnd'] || '');
  const [from, to] = ['activationNoStart', 'activationNoEnd'].map((name) => values[`queryFormData.${name}`]);
  return adviceRowsByContract(store, { from, to }).filter(({ collectedDate }) => !until || collectedDate <= until);
};
