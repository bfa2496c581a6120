/*
 * Lists the receipt items of kind "rest" that can still be refunded, each joined with the receipt
 * it came from for account name, number and day.
 */
import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import type { ItemDocument } from '@/business/receipts/records';
import { flowOf, ITEMS } from '../items';

/** What receipts have left over, and no refund has taken yet. */
export const query: StoredQuery = (_, { internals: { store } }) =>
  (store.all(ITEMS) as readonly unknown[] as readonly ItemDocument[])
    .filter(({ isOverFlow, content: { formData } }) => {
      // Items that were booked back drop out, and so do those marked isOverFlow, a mark on the
      // document itself and not in its form.
      return formData.kind === 'rest' && formData.reverseState !== '1' && isOverFlow !== '1';
    })
    .map(({ id, itemId, content: { formData } }) => {
      const { custId, custName, flowid, thisCollectAmount } = formData;
      const { custAccountName, transCode, transDate } = flowOf(store, flowid);
      // An empty custName, too, gives way to the name on the paying account.
      return {
        ...{ id, uniqueId: id, itemId, custId, custEnName: englishNameOf(store, custId), thisCollectAmount },
        ...{ custName: custName || custAccountName, custAccountName, transCode, transDate },
      };
    });
