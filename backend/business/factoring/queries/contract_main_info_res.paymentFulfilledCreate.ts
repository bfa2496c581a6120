import { approvedConditions } from '@backend/business/contracts/riskConditions';
import type { StoredQuery } from '@backend/server/contract';
import { plannedRows } from '../paymentRequests';

/** The planned payments that have conditions to meet. */
export const query: StoredQuery = (_, { store }) =>
  plannedRows(store).filter(
    ({ factorUniqueId, grantCount }) => approvedConditions(store, factorUniqueId, grantCount).length,
  );
