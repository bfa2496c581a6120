import type { StoredQuery } from '@backend/server/contract';
import { sameValues } from '@backend/store/sameValues';

/** The same beside a record that is stored already. */
export const query: StoredQuery = ({ effectiveDate, id }) => sameValues({ effectiveDate }, id);
