/*
 * Gives the weighted rows as of now, and a total over just those rows whose ids are passed in.
 */
import type { StoredQuery, TotalsOfQuery } from '@backend/server/contract';
import { weighted, weightedTotal } from '../borrowingBalances';

export const query: StoredQuery = (_, { store, now }) => weighted(store, now());

export const totals: TotalsOfQuery = (rows, { store, now }) =>
  weightedTotal(
    store,
    now(),
    rows.map(({ id }) => id),
  );
