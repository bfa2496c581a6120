import type { StoredQuery } from '@backend/server/contract';
import { openOf } from '@/business/receipts/receivables';
import { sumOf } from '@/core/money';
import { debtsFor, receivablesOf } from '../waivers';

/** What is open on chosen loans of a customer, without what was written off. */
export const query: StoredQuery = ({ custId, activationIds }, { store }) => {
  const ids = [activationIds].flat();
  const chosen = receivablesOf(store, custId).filter(({ content }) => ids.includes(content.loanId));
  const debts = chosen.flatMap((one) => debtsFor(one, undefined));
  return chosen.length ? [{ totalAmt: sumOf(debts, openOf) }] : [];
};
