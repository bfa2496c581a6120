import type { StoredQuery } from '../../contract';
import { sameValues } from '../../sameValues';

/** The same beside a record that is stored already. */
export const query: StoredQuery = ({ effectiveDate, id }) => sameValues({ effectiveDate }, id);
