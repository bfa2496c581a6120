import type { StoredQuery } from '../../contract';
import { sameValues } from '../../sameValues';

/** The finance data of a payee, with its number as a vendor. */
export const query: StoredQuery = ({ payeeId }) => sameValues({ customerId: payeeId });
