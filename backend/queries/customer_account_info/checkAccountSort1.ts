import type { StoredQuery } from '../../contract';
import { sameValues } from '../../sameValues';

/** The same beside an account that is stored already. */
export const query: StoredQuery = ({ customerId, uniqueId }) => sameValues({ customerId, accountSort: '0' }, uniqueId);
