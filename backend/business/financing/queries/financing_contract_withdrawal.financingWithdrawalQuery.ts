import type { StoredQuery } from '@backend/server/contract';
import { contractOf } from '../borrowing';

/** Each withdrawal with the contract under which it was made. */
export const query: StoredQuery = (_, { store }) =>
  store.all('financing_contract_withdrawal').map((withdrawal) => ({
    ...withdrawal,
    contract: contractOf(store, withdrawal),
  }));
