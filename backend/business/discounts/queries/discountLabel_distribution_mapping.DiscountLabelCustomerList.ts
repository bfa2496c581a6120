/*
 * Joins each current holding with its customer and its label; if either record is missing, the row
 * stays with those fields undefined.
 */
import type { StoredQuery } from '@backend/server/contract';
import { orderBy } from 'lodash-es';
import { holders } from '../discounts';

/** The customers who hold a discount label now, those of the newest label first. */
export const query: StoredQuery = (_, { store }) => {
  const rows = holders(store).map(({ custId, discountLabelId, labelDistributionDate }) => {
    const customer = store.find('customer_basic_info_res', custId)?.content.formData;
    const label = store.find('discountLabel_detailed_info', discountLabelId)?.content.formData;
    return {
      id: `${discountLabelId} ${custId}`,
      custId,
      custName: customer?.custName,
      custEnglishName: customer?.custEnglishName,
      custCode: customer?.custId,
      discountLabelId,
      discountLabelCode: label?.discountLabelCode,
      discountLabelName: label?.discountLabelName,
      discountLabelEnglishName: label?.discountLabelEnglishName,
      labelDistributionDate,
    };
  });
  // Codes are compared as text, so ZK0010 comes before ZK0009, but this holds only while the
  // numbers are padded to the same length.
  return orderBy(rows, 'discountLabelCode', 'desc');
};
