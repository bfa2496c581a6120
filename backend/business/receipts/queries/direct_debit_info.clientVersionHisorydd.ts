/*
 * Merges the earlier states of the direct debit lists with the current ones into one history,
 * sorted by the time of change.
 */
import type { Stored, StoredQuery } from '@backend/server/contract';
import { nameOf } from '@backend/workflow/people';
import type { DirectDebit } from '@/business/receipts/directDebit';
import { DIRECT_DEBITS } from '../directDebit';

/** Each state of the lists of customers, the newest first, with who has made it. */
export const query: StoredQuery = (_, { store, internals }) => {
  // An earlier state is wrapped in a record of its own, so the whole former document has to be
  // taken out of formData.state before both kinds can be read alike.
  const past = store.all(`_past:${DIRECT_DEBITS}`).map(({ content }) => content.formData.state as Stored);
  return [...past, ...store.all(DIRECT_DEBITS)]
    .map(({ alteredTime, alteredUserId, createdUserId, content }) => {
      const { accountId, customers } = content.formData as unknown as DirectDebit;
      // The states of one list share their accountId, so alteredTime is needed to tell their rows
      // apart.
      return {
        id: `${accountId} ${alteredTime}`,
        uniqueId: `${accountId} ${alteredTime}`,
        accountId,
        alteredTime,
        alteredBy: nameOf(internals.store, alteredUserId ?? createdUserId),
        count: customers.length,
        customers: customers.map(({ custName }) => custName).join('、'),
      };
    })
    .sort((one, other) => String(other.alteredTime).localeCompare(String(one.alteredTime)));
};
