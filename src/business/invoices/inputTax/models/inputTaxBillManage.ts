/*
 * Fetches one input invoice by its id and keeps it in the store. The effect waits for the server,
 * stores a bill if one came, and only then hands the reply to the callback and to the caller. The
 * declaration merged into Models gives dispatches of this model their types.
 */
import { strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { defineModel } from '@/core/store';
import type { InputTaxBill } from '../records';

/** As the server puts it together. */
interface PackagedBill extends InputTaxBill {
  id: string;
  contractCode?: string;
  custName?: string;
  loanNum?: string;
  totalAmount: number;
}

declare module '@/core/store' {
  interface Models {
    inputTaxBillManage: {
      state: { billInfo: PackagedBill | null };
      reducers: { setAll: { billInfo: PackagedBill } };
      effects: {
        /** An empty reply leaves the bill that was fetched before. */
        packageInputTaxBill(of: {
          id: string;
          callback?: (bill: PackagedBill | undefined) => void;
        }): Promise<PackagedBill | undefined>;
      };
    };
  }
}

export default defineModel('inputTaxBillManage', {
  state: { billInfo: null },
  reducers: { setAll: (state, { billInfo }) => ({ ...state, billInfo }) },
  effects: {
    async packageInputTaxBill({ id, callback }, { dispatch }) {
      const bill = await strictRequest<PackagedBill | undefined>(
        withQuery('/api/contract/packageInputTaxBill', { id }),
      );
      // After an empty reply billInfo may still belong to another id, so go by the returned value
      // to learn whether this bill exists.
      if (bill) dispatch({ type: 'inputTaxBillManage/setAll', billInfo: bill });
      callback?.(bill);
      return bill;
    },
  },
});
