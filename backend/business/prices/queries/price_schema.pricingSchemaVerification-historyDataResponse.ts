import type { StoredQuery } from '@backend/server/contract';
import { sameValues } from '@backend/store/sameValues';

/** The structures in force with the same mark in a business category and field. */
export const query: StoredQuery = ({ segment, businessType, schemaMark, lableId }) =>
  sameValues({ segment, businessType, schemaMark, state: '1' }, lableId);
