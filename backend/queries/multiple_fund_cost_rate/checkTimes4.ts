import type { StoredQuery } from '../../contract';
import { sameValues } from '../../sameValues';

/** The same beside a rate that is stored already. */
export const query: StoredQuery = ({ effectiveDate, term, id }) => sameValues({ effectiveDate, term }, id);
