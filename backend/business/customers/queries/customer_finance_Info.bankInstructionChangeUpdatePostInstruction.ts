import type { StoredQuery } from '@backend/server/contract';
import { sameValues } from '@backend/store/sameValues';

/** The finance data of a payee, with its number as a vendor. */
export const query: StoredQuery = ({ payeeId }) => sameValues({ customerId: payeeId });
