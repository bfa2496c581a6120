import type { StoredQuery } from '@backend/server/contract';
import type { Relief } from '@/business/collection/relief/records';
import { dayOf } from '../overdueCustomers';
import { chargesOn, contractOf } from '../relief';

/** What is open today of the late charges of a contract, or of one of its loans. */
export const query: StoredQuery = ({ contractId, loanId }, { store, now }) =>
  chargesOn(
    store,
    contractOf(store, { contractId, loanId } as Relief),
    dayOf(now()),
    loanId ? String(loanId) : undefined,
  ).map((charge) => ({
    ...charge,
  }));
