import type { StoredQuery } from '@backend/server/contract';
import { orderBy } from 'lodash-es';

/** The results, the latest month first. */
export const query: StoredQuery = (_, { store }) =>
  orderBy(
    store
      .all('business_finance_compare')
      .map(({ id, uniqueId, content: { formData } }) => ({ ...formData, id, uniqueId })),
    'accountantDate',
    'desc',
  );
