import type { StoredQuery } from '@backend/server/contract';
import { lineRows } from '../rows';

/** The lines of a period; without days, all of them. */
export const query: StoredQuery = (
  { 'queryFormData.startDate': from, 'queryFormData.endDate': until },
  { internals: { store } },
) => lineRows(store, String(from || ''), String(until || '9999-12-31'));
