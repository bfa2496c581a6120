import { givesSecurity, partiesOf } from '@backend/business/customers/parties';
import type { StoredQuery } from '@backend/server/contract';

/** Persons who can secure a limit. */
export const query: StoredQuery = ({ guaranteeType1, arr }, { store }) =>
  partiesOf(store, 'person').filter((person) => givesSecurity(person, guaranteeType1, arr));
