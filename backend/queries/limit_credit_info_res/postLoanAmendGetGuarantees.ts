import type { StoredQuery } from '../../contract';
import { securityOf } from '../../rents/security';

/** What secures the loans of a customer. */
export const query: StoredQuery = ({ custId }, { store }) => securityOf(store, custId).map((row) => ({ ...row }));
