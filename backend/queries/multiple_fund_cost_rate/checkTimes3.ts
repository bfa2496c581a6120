import type { StoredQuery } from '../../contract';
import { sameValues } from '../../sameValues';

/** The rate of a term that comes into force on a day. */
export const query: StoredQuery = ({ effectiveDate, term }) => sameValues({ effectiveDate, term });
