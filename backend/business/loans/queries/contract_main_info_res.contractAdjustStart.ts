/*
 * Lists, contract by contract, the loans that adjustableIn lets through, with what is still owed
 * on each. A row is identified by its loan, while contractUniqueId leads back to the contract;
 * customer fields come from the contract and amounts from the loan.
 */
import { owedOn } from '@backend/business/receipts/contractDebts';
import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { adjustableIn } from '../adjustments';

/** The loans of running contracts that can be repaid otherwise. */
export const query: StoredQuery = (_, { store }) => {
  // Prepared once for the whole list; the function it returns is then asked about each contract.
  const adjustableLoans = adjustableIn(store);
  return store.all('contract_main_info_res').flatMap((contract) => {
    const { custId, custName, ContractCode } = contract.content.formData;
    return adjustableLoans(contract).map(({ id, content: { formData } }) => ({
      id,
      uniqueId: id,
      ...{ loanId: id, contractUniqueId: contract.id, custName, contractCode: ContractCode },
      ...{ loanNum: formData.loanNum, amount: formData.loanAmount, owed: owedOn(store, contract.id, id) },
      custEnName: englishNameOf(store, custId),
    }));
  });
};
