import type { StoredQuery } from '@backend/server/contract';
import { sameValues } from '@backend/store/sameValues';

/** A customer's account as a debtor. */
export const query: StoredQuery = ({ customerId }) => sameValues({ customerId, accountSort: '0' });
