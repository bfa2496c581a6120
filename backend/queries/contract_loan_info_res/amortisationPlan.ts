import type { StoredQuery } from '../../contract';
import { LOANS } from '../../rents/documents';
import { rentRowsOf } from '../../rents/rentRows';
import { releasedOf } from '../../versions';

/** How all loans are paid back, term by term. */
export const query: StoredQuery = (_, { store }) =>
  store.all(releasedOf(LOANS)).flatMap((loan) => rentRowsOf(store, loan));
