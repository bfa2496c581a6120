import type { StoredQuery } from '@backend/server/contract';
import { canBeSupplemented } from '../supplements';

/** The factoring contracts in force. */
export const query: StoredQuery = (_, { store }) =>
  store
    .all('contract_main_info_res')
    .filter(canBeSupplemented)
    .map((contract) => ({ ...contract }));
