import type { StoredQuery } from '../../contract';
import { plannedRows } from '../../workflow/paymentRequests';
import { approvedConditions } from '../../workflow/riskConditions';

/** The planned payments that have conditions to meet. */
export const query: StoredQuery = (_, { store }) =>
  plannedRows(store).filter(
    ({ factorUniqueId, grantCount }) => approvedConditions(store, factorUniqueId, grantCount).length,
  );
