import type { StoredQuery } from '../../contract';
import { sameValues } from '../../sameValues';

/** A customer's account as a debtor. */
export const query: StoredQuery = ({ customerId }) => sameValues({ customerId, accountSort: '0' });
