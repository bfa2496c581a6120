/*
 * Lists released loans whose contract isn't a lease, one flat row each. Each loan is joined with
 * its released contract and with the customer that the contract names. Loans without such a
 * contract yield no row, while a missing customer only leaves its fields empty.
 */
import { loansOf } from '@backend/business/receipts/contractDebts';
import { LOANS } from '@backend/business/schedules/storedSchedules';
import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf, managerOf } from '@backend/server/customers';
import { releasedOf } from '@backend/store/versions';

/**
 * Also stands in for a contract that says no business type, which leaves its loans out.
 */
const LEASE = 'lease';

/** Each payment under a factoring contract, with what its contract and its customer say. */
export const query: StoredQuery = (_, { store }) =>
  store.all(releasedOf(LOANS)).flatMap(({ id, content: { formData: loan } }) => {
    const contract = store.find(releasedOf('contract_main_info'), String(loan.contractId))?.content.formData;
    // The type may be stored alone or in a list, and the first one counts: 'a' and ['a', 'b'] both
    // give 'a'.
    const businessType = String([contract?.businessType].flat()[0] ?? LEASE);
    // Returning an empty list makes flatMap drop the loan. After this line the contract is known
    // to be there.
    if (!contract || businessType === LEASE) return [];
    const { custId, custCode, custName, ContractCode, factoringType } = contract;
    const customer = store.find('customer_basic_info_res', String(custId))?.content.formData;
    // Needed only for loans without an activationNo, which are numbered by their place: the second
    // payment gets "2", and one that isn't in this list "0".
    const payments = loansOf(store, String(loan.contractId));
    return [
      {
        ...{ id, uniqueId: id, uniqueNo: loan.loanNum, activationUniqueId: id, contractUniqueId: loan.contractId },
        ...{ debtorCode: custCode, debtorName: custName, debtorId: custId, custEnName: englishNameOf(store, custId) },
        singleFactorProtocolCode: contract.singleFactorProtocolCode ?? ContractCode,
        activationNO: loan.activationNo ?? String(payments.findIndex((one) => one.id === id) + 1),
        ...{
          businessAreas: customer?.businessAreas,
          primaryMG: managerOf(store, loan),
          contractStatus: contract.state,
        },
        ...{ activationDate: loan.actualLoanDate, contrStartDate: contract.startDate },
        accountsReceivableTransfer: contract.accountsReceivableTransfer,
        annualInterestRate: loan.annualInterestRate,
        annualInterestRate1: contract.annualInterestRate,
        annualInterestRateThr: contract.annualInterestRateThr ?? contract.annualInterestRate,
        ...{ businessType, algTemplate: contract.algTemplate, factorType: factoringType, Division: contract.Division },
      },
    ];
  });
