import type { StoredQuery } from '../../contract';
import { holders } from '../../workflow/discounts';

/** Which label each customer holds now. */
export const query: StoredQuery = (_, { store }) =>
  holders(store).map(({ custId, discountLabelId }) => ({ custId, discountLabelId }));
