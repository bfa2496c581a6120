import { givesSecurity, partiesOf } from '@backend/business/customers/parties';
import type { StoredQuery } from '@backend/server/contract';

const GUARANTEE = '1';

/** Companies that can secure a limit. A customer guarantees nothing for itself, but may mortgage or pledge what it owns. */
export const query: StoredQuery = ({ guaranteeType, guaranteeType1, custId, arr }, { store }) =>
  partiesOf(store, 'BP').filter((company) => {
    if (company.uniqueId === custId) return guaranteeType !== GUARANTEE && ![arr].flat().includes(company.uniqueId);
    return givesSecurity(company, guaranteeType1, arr);
  });
