import type { StoredQuery } from '@backend/server/contract';
import { securityOf } from '../security';

/** What secures the loans of a customer. */
export const query: StoredQuery = ({ custId }, { store }) => securityOf(store, custId).map((row) => ({ ...row }));
