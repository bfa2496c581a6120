/*
 * Builds one row for each customer with at least one kind of factoring, joining the customer's own
 * fields with the rates of the assignment in force. Customers without factoring drop out, while
 * those without an assignment stay with empty label fields.
 */
import type { StoredQuery } from '@backend/server/contract';
import { IN_FORCE, PRICED_ONCE } from '@/business/prices/records';
import { factoringOf } from '../factoringKinds';

/** The customers with factoring limits, and the pricing label that each of them has. */
export const query: StoredQuery = (_, { store }) => {
  // Collected once ahead of the loop, so the assignments are not filtered again for each customer.
  const assigned = store
    .all('allocation_price_Tab')
    .map(({ content }) => content.formData)
    .filter(({ state }) => state === IN_FORCE);
  return store.all('customer_basic_info_res').flatMap(({ id, uniqueId, content: { formData } }) => {
    const kinds = factoringOf(store, id);
    if (!kinds.length) return [];
    // A customer with kind '1' and PRICED_ONCE is shown as '1' alone; PRICED_ONCE appears only
    // when nothing else is left.
    const lasting = kinds.filter((kind) => kind !== PRICED_ONCE);
    const label = assigned.findLast(({ custId }) => custId === id);
    return {
      id,
      uniqueId,
      custId: id,
      custName: formData.custName,
      custEnglishName: formData.custEnglishName,
      custCode: formData.custId,
      // Where some of it goes on, that gets a label.
      businessType: lasting.length ? lasting.join() : PRICED_ONCE,
      businessTypeDisplay: displayOf(lasting),
      custProperty: formData.custProperty,
      segment: formData.businessUnit,
      sales: formData.primaryMG,
      labelName: label?.labelName,
      annualinterestrate: label?.annualinterestrate,
      xirr: label?.xirr,
    };
  });
};

const NAMES: Record<string, string> = { 0: 'Quorlen保理', 1: '第三方循环额度保理' };

/**
 * An empty list joins to an empty text, which is falsy, so the name for factoring that does not
 * revolve takes its place.
 */
const displayOf = (lasting: readonly string[]): string =>
  lasting.map((kind) => NAMES[kind]).join() || '第三方非循环额度保理';
