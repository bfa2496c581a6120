/*
 * Flattens the stored input tax bills into rows and joins to each the code and customer name of
 * its contract and the number of its loan. The joined values are looked up at each call and not
 * stored with the bill. A reference that finds nothing leaves its fields undefined, and the row
 * stays in the list.
 */
import type { Store } from '@backend/server/contract';
import { CONFIRMED } from '@/business/invoices/inputTax/records';
import { addAmounts } from '@/core/money';

/** Input tax bills with the contract and the customer whose things they are for. */
export const inputTaxRows = (store: Store) =>
  store.all('contract_tax_info').map(({ id, content: { formData } }) => {
    // The default steps in for undefined only; `confirmState` is set again after the spread below
    // so that the default reaches the row.
    const { contractId, lendId, netAmount, taxAmount, confirmState = CONFIRMED.no } = formData;
    const contract = store.find('contract_main_info_res', String(contractId ?? ''))?.content.formData;
    return {
      ...formData,
      id,
      uniqueId: id,
      confirmState,
      totalAmount: addAmounts(netAmount, taxAmount),
      contractCode: contract?.ContractCode,
      custName: contract?.custName,
      loanNum: store.find('contract_loan_info', String(lendId ?? ''))?.content.formData.loanNum,
    };
  });
