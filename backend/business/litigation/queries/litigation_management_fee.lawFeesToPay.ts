/*
 * Lists the legal fees that isPayable lets through, each with its debtor's names. The parameters
 * of the query are ignored.
 */
import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { FEES } from '@/business/litigation/records';
import { isPayable } from '../feePayments';

/** Legal fees that nobody pays yet. */
export const query: StoredQuery = (_, { store }) =>
  store
    .all(FEES.collectionName)
    .filter(({ content }) => isPayable(content.formData))
    .map(({ id, content: { formData } }) => {
      const { debtorUniqueId: custId = '', payeeName, feeType, unCollectAmount } = formData;
      // The name comes from the customer's record, not from the fee, and stays undefined where
      // there is no such customer.
      const custName = store.find('customer_basic_info_res', String(custId))?.content.formData.custName;
      return {
        ...{ id, uniqueId: id, payeeName, feeType, unCollectAmount },
        ...{ custId, custName, custEnName: englishNameOf(store, custId) },
      };
    });
