/*
 * Turns the payments of the story into released records, each tied to its contract, project and
 * customer. The contract tells who is paid, the customer's company tells who manages it, and
 * amounts, rate and pay days come from the payment itself.
 */
import { companyOf, nameOf } from '@backend/story/customers';
import { contracts, depositOf, feeOf, find, loans } from '@backend/story/deals';
import { day, released, userId } from '@backend/story/records';
import { fieldsOf } from '@backend/story/schedules';

export const examples = loans.map((loan, at) => {
  const contract = find(contracts, loan.contract);
  const { customer, seller, code } = contract;
  const { manager } = companyOf(customer);
  // `loanNum` counts over all payments, so the first is `FK0001`. `activationNo` counts within one
  // contract: its second payment gets '2', whatever stands between. Both follow the order of
  // `loans`, so a payment put in the middle renumbers those after it.
  const formData = {
    loanNum: `FK${String(at + 1).padStart(4, '0')}`,
    activationNo: String(loans.filter((one) => one.contract === loan.contract).indexOf(loan) + 1),
    contractId: contract.id,
    contractCode: code,
    projectUniqueId: contract.project,
    custId: customer,
    custName: nameOf(customer),
    loanAmount: loan.principal,
    actualAmount: loan.principal,
    annualInterestRate: loan.rate,
    // Each payment of a contract has pay days of its own.
    agreedRepayMent: fieldsOf(loan).agreedRepayMent,
    estimateLoanDate: day(loan.paidOut),
    actualLoanDate: day(loan.paidOut),
    payeeInfo: [{ custId: seller, custName: nameOf(seller), chargeAmount: loan.principal }],
    chargeList: [{ chargeType: '1', chargeAmount: feeOf(loan) }],
    marginList: loan.deposit ? [{ marginType: '1', payer: customer, marginCollectAmount: depositOf(loan) }] : [],
    primaryMG: userId(manager),
    _isValidate: true,
  };
  // Dated three days before the money goes out, so that the application comes first.
  return released(loan.id, formData, { by: manager, on: loan.paidOut - 3, schemaUniqueCode: 'lendApplication' });
});
