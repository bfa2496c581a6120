import type { StoredQuery } from '../../contract';
import { contractOf } from '../../rents/borrowing';

/** Each withdrawal with the contract under which it was made. */
export const query: StoredQuery = (_, { store }) =>
  store.all('financing_contract_withdrawal').map((withdrawal) => ({
    ...withdrawal,
    contract: contractOf(store, withdrawal),
  }));
