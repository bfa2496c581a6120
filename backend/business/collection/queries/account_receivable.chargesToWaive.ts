import type { StoredQuery } from '@backend/server/contract';
import { dayOf } from '../overdueCustomers';
import { chargesOn } from '../relief';

/** What is open today of the late charges of a contract, or of one of its loans. */
export const query: StoredQuery = ({ contractId, loanId }, { store, now }) =>
  chargesOn(store, String(contractId), dayOf(now()), loanId ? String(loanId) : undefined).map((charge) => ({
    ...charge,
  }));
