/*
 * Climbs from a customer to the one above it, and then once more. The head of a group, known by
 * its role, counts as its own group, so only one step is left for it. Where nobody stands above,
 * the last one reached is returned, and an unknown customer gives an empty list.
 */
import type { StoredQuery } from '@backend/server/contract';

const GROUP_HEAD = '7';

/** Who stands two steps above a customer: over its group, and over that one's owner. */
export const query: StoredQuery = ({ custId }, { store }) => {
  const find = (id: unknown) =>
    ['customer_basic_info_res', 'customer_person_info_res']
      .flatMap((collection) => store.all(collection))
      .find(({ uniqueId }) => id && uniqueId === id);
  const customer = find(custId);
  if (!customer) return [];
  // A controlling person goes before the group; the group counts only where that id is empty or no
  // string.
  const above = (one: typeof customer) => {
    const { realControlPersonId, groupCustsId } = one.content.formData;
    return find(typeof realControlPersonId === 'string' && realControlPersonId ? realControlPersonId : groupCustsId);
  };
  const isHead = [customer.content.formData.custRole].flat().includes(GROUP_HEAD);
  const group = (isHead ? customer : above(customer)) ?? customer;
  return [{ ...(above(group) ?? group) }];
};
