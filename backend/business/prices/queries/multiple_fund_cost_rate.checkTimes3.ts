import type { StoredQuery } from '@backend/server/contract';
import { sameValues } from '@backend/store/sameValues';

/** The rate of a term that comes into force on a day. */
export const query: StoredQuery = ({ effectiveDate, term }) => sameValues({ effectiveDate, term });
