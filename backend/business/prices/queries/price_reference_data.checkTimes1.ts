import type { StoredQuery } from '@backend/server/contract';
import { sameValues } from '@backend/store/sameValues';

/** What comes into force on a day. */
export const query: StoredQuery = ({ effectiveDate }) => sameValues({ effectiveDate });
