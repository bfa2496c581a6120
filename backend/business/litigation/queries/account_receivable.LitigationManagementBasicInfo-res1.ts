import { dayOf } from '@backend/business/collection/overdueCustomers';
import type { StoredQuery } from '@backend/server/contract';
import { receivablesIn } from '../claims';

/** What is owed on the agreements of a case. */
export const query: StoredQuery = ({ singleFactorProtocolCodes }, call) =>
  receivablesIn(call.store, [singleFactorProtocolCodes].flat().map(String), dayOf(call.now()));
