/** What the payments of factoring contracts have used up of their agreements, and what they bore of the fee. */
import { companyOf } from '@backend/story/customers';
import { contracts, feeOf, find, loans } from '@backend/story/deals';
import { released } from '@backend/story/records';

export const invoiceOf = (loanId: string): string => loanId.replace('loan', 'factored');

export const examples = loans.flatMap((loan) => {
  const { id, code, master, customer } = find(contracts, loan.contract);
  if (!master) return [];
  const formData = {
    custId: customer,
    factorUniqueId: id,
    loanId: loan.id,
    singleFactorProtocolCode: code,
    invoicedFactorAmount: loan.principal,
    chargeList: [{ chargeType: '1', chargeAmount: feeOf(loan), ifDeduct: '0' }],
  };
  return released(invoiceOf(loan.id), formData, { by: companyOf(customer).manager, on: loan.paidOut });
});
