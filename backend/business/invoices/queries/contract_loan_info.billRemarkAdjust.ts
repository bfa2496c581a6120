import type { StoredQuery } from '@backend/server/contract';
import { activations, adjustmentsOf } from '../remarks';

/** All activations, with what was agreed for their remarks. */
export const query: StoredQuery = (_, { store }) =>
  activations(store).map((row) => ({
    ...row,
    adjust: '1',
    adjustRemark: adjustmentsOf(store, row.activationUniqueId)
      .map(({ adjustRemark }) => adjustRemark)
      .join('；'),
  }));
