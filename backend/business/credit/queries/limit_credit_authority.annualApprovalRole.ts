import type { StoredQuery } from '@backend/server/contract';
import { readAmount } from '@/core/money';

/** Who decides on an application of so many yuan: above the first amount of an authority, up to its last. */
export const query: StoredQuery = ({ totalCreditAmount }, { store }) => {
  const total = readAmount(totalCreditAmount);
  return store
    .all('limit_credit_authority')
    .map(({ content }) => content.formData)
    .filter(({ above, upTo }) => total > (readAmount(above) || 0) && (!upTo || total <= readAmount(upTo)))
    .map(({ role, approver, joinApprover }) => ({ role, approver, joinApprover }));
};
