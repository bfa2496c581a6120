/*
 * Lists a limit together with those shared with its customer. The query puts the limit itself
 * first, adds what limitsToBorrowFrom finds, and passes each through withFlows before renaming its
 * keys.
 */
import type { Store, Stored, StoredQuery } from '@backend/server/contract';
import { withFlows } from './limit_credit_info_res.Split';

interface Limit {
  shareCustomers?: { custId?: string }[];
}

/** All limits in force that the customer of this one shares. */
export function limitsToBorrowFrom(
  store: Store,
  { uniqueId, custId }: { uniqueId: unknown; custId: unknown },
): Stored[] {
  const isShared = ({ shareCustomers = [] }: Limit) => shareCustomers.some((one) => one.custId === custId);
  // The limit itself is left out here, since the query already puts it first and would otherwise
  // list it twice.
  return store
    .all('limit_credit_info_res')
    .filter((limit) => limit.uniqueId !== uniqueId && isShared(limit.content.formData as Limit));
}

/** A limit and all others that its customer may borrow from. */
export const query: StoredQuery = ({ custId, uniqueId }, call) => {
  const own = call.store.all('limit_credit_info_res').filter((limit) => limit.uniqueId === uniqueId);
  const limits = [...own, ...limitsToBorrowFrom(call.store, { uniqueId, custId })];
  const customerList = limits.map((limit) => {
    const { uniqueId: limitUniqueId, commitId: limitCommitId, content: limitContent, ...more } = withFlows(call, limit);
    return { limitUniqueId, limitCommitId, limitContent, ...more };
  });
  // The answer is one row, even when customerList is empty.
  return [{ customerList }];
};
