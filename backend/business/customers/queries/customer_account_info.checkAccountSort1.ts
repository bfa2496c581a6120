import type { StoredQuery } from '@backend/server/contract';
import { sameValues } from '@backend/store/sameValues';

/** The same beside an account that is stored already. */
export const query: StoredQuery = ({ customerId, uniqueId }) => sameValues({ customerId, accountSort: '0' }, uniqueId);
