import type { StoredQuery } from '@backend/server/contract';
import { claimsAgainst } from '../claims';

/** The same for the letters that come before. */
export const query: StoredQuery = claimsAgainst;
