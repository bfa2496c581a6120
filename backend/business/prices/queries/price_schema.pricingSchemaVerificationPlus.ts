import type { StoredQuery } from '@backend/server/contract';
import { sameValues } from '@backend/store/sameValues';

/** The structures in force with the same name in a business field. */
export const query: StoredQuery = ({ segment, schemaName, lableId }) =>
  sameValues({ segment, schemaName, state: '1' }, lableId);
