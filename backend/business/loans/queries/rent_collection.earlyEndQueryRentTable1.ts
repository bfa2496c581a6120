import { loansOf } from '@backend/business/receipts/contractDebts';
import type { StoredQuery } from '@backend/server/contract';
import { rentRowsOf } from '../rentRows';

/** What falls due on all that was paid out under a contract. */
export const query: StoredQuery = (values, { store }) => {
  const contractId = values['props.refData.contractId'];
  return contractId ? loansOf(store, String(contractId)).flatMap((loan) => rentRowsOf(store, loan)) : [];
};
