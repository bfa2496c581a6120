import type { StoredQuery } from '@backend/server/contract';
import { contractsWithConditions } from '../afterFunding';

/** A factoring contract by the number of its agreement, with its document of conditions. */
export const query: StoredQuery = ({ singleFactorProtocolCode }, { store }) =>
  contractsWithConditions(store).filter((one) => one.singleFactorProtocolCode === singleFactorProtocolCode);
