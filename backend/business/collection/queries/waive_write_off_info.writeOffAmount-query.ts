import type { StoredQuery } from '@backend/server/contract';
import { APPLY_TYPE } from '@/business/collection/waivers/records';
import { openOf } from '@/business/receipts/receivables';
import { sumOf } from '@/core/money';
import { debtsFor, receivablesOf } from '../waivers';

/** What was written off on chosen loans of a customer, and is still owed. */
export const query: StoredQuery = ({ custId, activationIds }, { store }) => {
  const ids = [activationIds].flat();
  const debts = receivablesOf(store, custId)
    .filter(({ content }) => ids.includes(content.loanId))
    .flatMap((one) => debtsFor(one, APPLY_TYPE.afterWriteOff));
  return debts.length ? [{ waiveAmt: sumOf(debts, openOf) }] : [];
};
