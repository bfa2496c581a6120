/*
 * Gathers the limit asked for and those shared with the customer, adds to each what `withFlows`
 * supplies, and returns them all inside one row.
 */
import type { StoredQuery } from '../../contract';
import { withFlows } from './Split';

interface Limit {
  shareCustomers?: { custId?: string }[];
}

/** A limit and all others that its customer may borrow from. */
export const query: StoredQuery = ({ custId, uniqueId }, call) => {
  const isShared = ({ shareCustomers = [] }: Limit) => shareCustomers.some((one) => one.custId === custId);
  // One filter with "or" keeps a limit that meets both tests from appearing twice.
  const limits = call.store
    .all('limit_credit_info_res')
    .filter((limit) => limit.uniqueId === uniqueId || isShared(limit.content.formData as Limit));
  const customerList = limits.map((limit) => {
    const { uniqueId: limitUniqueId, commitId: limitCommitId, content: limitContent, ...more } = withFlows(call, limit);
    return { limitUniqueId, limitCommitId, limitContent, ...more };
  });
  // The row is there even if no limit matches; its list is then empty.
  return [{ customerList }];
};
