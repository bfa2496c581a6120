/*
 * Merges current holdings with the contracts drawn under a label. Both are keyed by label id and
 * customer id joined with a space, so a pair found in either source gives exactly one row.
 */
import type { Store, StoredQuery } from '@backend/server/contract';
import { groupBy } from 'lodash-es';
import { sumOf } from '@/core/money';
import { holders } from '../discounts';

/**
 * The empty fallback leaves the names undefined for an unknown customer instead of failing.
 */
const nameOf = (store: Store, custId: string) => {
  const { custName, custEnglishName } = store.find('customer_basic_info_res', custId)?.content.formData ?? {};
  return { custName, custEnglishName };
};

/** A row for each customer of a label, with what was drawn by it; also for those who don't hold it any more. */
export const query: StoredQuery = (_, { store }) => {
  const drawn = store.all('contract_main_info').filter(({ content }) => content.formData.discountLabelId);
  const drawnBy = groupBy(drawn, ({ content: { formData } }) => `${formData.discountLabelId} ${formData.custId}`);
  const held = new Map(holders(store).map((one) => [`${one.discountLabelId} ${one.custId}`, one]));
  return [...new Set([...held.keys(), ...Object.keys(drawnBy)])].flatMap((id) => {
    // Splitting the key again relies on ids that contain no spaces.
    const [labelId = '', custId = ''] = id.split(' ');
    const label = store.find('discountLabel_detailed_info', labelId)?.content.formData;
    // A label that can't be found drops the row, whereas a missing customer only costs the names.
    if (!label) return [];
    // Holders who have drawn nothing are counted with 0 drawdowns.
    const drawdowns = drawnBy[id] ?? [];
    const { discountLabelCode, discountLabelName, discountLabelEnglishName, dueDate } = label;
    return {
      id,
      discountLabelId: labelId,
      discountLabelCode,
      discountLabelName,
      discountLabelEnglishName,
      dueDate,
      ...nameOf(store, custId),
      isHeld: held.has(id) ? '1' : '0',
      labelDistributionDate: held.get(id)?.labelDistributionDate,
      drawdowns: drawdowns.length,
      applicationAmount: sumOf(drawdowns, ({ content }) => content.formData.applicationAmount),
    };
  });
};
