import type { StoredQuery } from '@backend/server/contract';
import { trialBalance } from '../rows';

/** What each account had before a period, what moved in it, and what it has now. */
export const query: StoredQuery = (
  { 'queryFormData.startDate': from, 'queryFormData.endDate': until },
  { internals: { store } },
) => trialBalance(store, String(from || ''), String(until || '9999-12-31'));
