import { loansOf } from '@backend/business/receipts/contractDebts';
import type { StoredQuery } from '@backend/server/contract';
import dayjs from 'dayjs';
import { rentRowsOf } from '../rentRows';

/** What falls due on all that was paid out under a contract. */
export const query: StoredQuery = (values, { store, now }) => {
  const contractId = values['props.refData.contractId'];
  const today = dayjs(now()).format('YYYY-MM-DD');
  return contractId ? loansOf(store, String(contractId)).flatMap((loan) => rentRowsOf(store, loan, today)) : [];
};
