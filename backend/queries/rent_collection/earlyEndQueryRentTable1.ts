import type { StoredQuery } from '../../contract';
import { loansOf } from '../../rents/contractDebts';
import { rentRowsOf } from '../../rents/rentRows';

/** What falls due on all that was paid out under a contract. */
export const query: StoredQuery = (values, { store }) => {
  const contractId = values['props.refData.contractId'];
  return contractId ? loansOf(store, String(contractId)).flatMap((loan) => rentRowsOf(store, loan)) : [];
};
