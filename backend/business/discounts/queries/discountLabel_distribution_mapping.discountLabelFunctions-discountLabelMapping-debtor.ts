import type { StoredQuery } from '@backend/server/contract';
import { holders } from '../discounts';

/** Which label each customer holds now. */
export const query: StoredQuery = (_, { store }) =>
  holders(store).map(({ custId, discountLabelId }) => ({ custId, discountLabelId }));
