import type { StoredQuery } from '@backend/server/contract';
import { claimsAgainst } from '../claims';

/** What a customer can be sued for. */
export const query: StoredQuery = claimsAgainst;
