import type { StoredQuery } from '../../contract';
import { givesSecurity, partiesOf } from '../../parties';

/** Persons who can secure a limit. */
export const query: StoredQuery = ({ guaranteeType1, arr }, { store }) =>
  partiesOf(store, 'person').filter((person) => givesSecurity(person, guaranteeType1, arr));
