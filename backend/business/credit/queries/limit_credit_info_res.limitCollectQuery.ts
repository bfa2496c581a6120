/*
 * Adds up the released limits by customer, kind and state, one row for each combination that
 * occurs, with what is left worked out as of now.
 */
import type { StoredQuery } from '@backend/server/contract';
import { groupBy } from 'lodash-es';
import { sumOf } from '@/core/money';
import { leftOf } from '../validity';

/** The limits of each customer summed up, by their kind and state. */
export const query: StoredQuery = (_, { store, now }) => {
  const limits = store.all('limit_credit_info_res').map(({ content }) => content.formData);
  // The joined key becomes the id of the row; a missing field leaves an empty place in it, so such
  // limits still group together.
  const groups = groupBy(limits, ({ custId, limitType, limitStatus }) => [custId, limitType, limitStatus].join());
  return Object.entries(groups).map(([id, group]) => {
    // Names come from the first limit of the group, as they aren't part of the key.
    const { custId, custName, custEnglishName, limitType, limitStatus } = group[0] ?? {};
    return {
      id,
      uniqueId: id,
      custId,
      custName,
      custEnglishName,
      limitType,
      limitStatus,
      count: group.length,
      totalLimitAmount: sumOf(group, 'totalLimitAmount'),
      usedAmount: sumOf(group, 'usedAmount'),
      availableAmount: sumOf(group, (limit) => leftOf(limit, now())),
    };
  });
};
