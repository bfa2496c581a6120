/** What each loan still brings in, and what it has brought. */
import { companyOf } from '../../story/customers';
import { contracts, depositOf, find, type Loan, loans } from '../../story/deals';
import { type Due, duesOf } from '../../story/receipts';
import { released, userId } from '../../story/records';

const RENT = '1';

/**
 * The row for one term of a loan. Its ids join the loan's ending and the term, which keeps them
 * apart across loans: loan3b with term 2 gives receivable3bterm2, item3bterm2 and inflow3bterm2.
 */
const debt = (loan: Loan, due: Due) => {
  const ending = loan.id.slice('loan'.length);
  // Built for each term but listed only where something was collected; with 0 collected,
  // collectItemInfo stays empty.
  const item = {
    itemId: `item${ending}term${due.term}`,
    flowid: `inflow${ending}term${due.term}`,
    amountType: RENT,
    thisCollectDate: due.payDate,
    thisCollectAmount: due.collected,
    reverseState: '0',
  };
  return {
    id: `receivable${ending}term${due.term}`,
    term: due.term,
    planCollectDate: due.payDate,
    planCollectAmount: due.rent,
    principal: due.principal,
    interest: due.interest,
    collectedAmount: due.collected,
    preStatus: '1',
    overdueDays: due.lateDays,
    planOverdueInterest: due.lateCharge,
    collectItemInfo: due.collected ? [item] : [],
  };
};

export const examples = loans.map((loan) => {
  const contract = find(contracts, loan.contract);
  const customer = companyOf(contract.customer);
  const formData = {
    custId: customer.id,
    custName: customer.name,
    custCode: customer.number,
    contractId: contract.id,
    contractCode: contract.code,
    primaryMG: userId(customer.manager),
    collector: customer.more?.collector,
  };
  // What was received and what remains are the same figure, so the deposit stands untouched. A
  // loan without a deposit gets an empty margin list instead of a row with zero.
  const deposit = {
    payer: customer.id,
    marginCollectAmount: depositOf(loan),
    marginRemain: depositOf(loan),
  };
  const content = {
    loanId: loan.id,
    projectId: contract.project,
    debt: duesOf(loan).map((due) => debt(loan, due)),
    margin: loan.deposit ? [deposit] : [],
  };
  // The loan's ending carries over, so loan3b becomes receivable3b, the start of the ids of its
  // terms.
  return released(loan.id.replace('loan', 'receivable'), formData, { by: 'wangqiang', on: loan.paidOut, content });
});
