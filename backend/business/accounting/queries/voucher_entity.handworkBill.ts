/*
 * Lists the entries booked by hand, told by their `functionName`, in the order of `entryRows`.
 */
import type { StoredQuery } from '@backend/server/contract';
import { BOOKED } from '@/business/accounting/records';
import { entryRows } from '../rows';

export const query: StoredQuery = (_, { internals: { store } }) =>
  entryRows(store).filter(({ functionName }) => functionName === BOOKED.manual);
