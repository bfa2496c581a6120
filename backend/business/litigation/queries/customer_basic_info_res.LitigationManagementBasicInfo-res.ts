import type { StoredQuery } from '@backend/server/contract';
import { partiesNamed } from '../claims';

/** Parties of a case, with the person to talk to. */
export const query: StoredQuery = ({ custUniqueIds }, { store }) =>
  partiesNamed(store, 'customer_basic_info_res', [custUniqueIds].flat());
