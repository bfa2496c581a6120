import type { StoredQuery } from '../../contract';
import { sameValues } from '../../sameValues';

/** What comes into force on a day. */
export const query: StoredQuery = ({ effectiveDate }) => sameValues({ effectiveDate });
