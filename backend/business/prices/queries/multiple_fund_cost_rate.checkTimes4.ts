import type { StoredQuery } from '@backend/server/contract';
import { sameValues } from '@backend/store/sameValues';

/** The same beside a rate that is stored already. */
export const query: StoredQuery = ({ effectiveDate, term, id }) => sameValues({ effectiveDate, term }, id);
