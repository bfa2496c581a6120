/*
 * Turns a few receipts of the story into payment alerts, with customer, contract and payer looked
 * up from the receipt.
 */
import { nameOf } from '@backend/story/customers';
import { contracts, find, loans } from '@backend/story/deals';
import { receipts } from '@backend/story/receipts';
import { written } from '@backend/story/records';

/** Receipts that risk management looks at, and why. */
const SUSPICIONS = { inflow1term4: 'thirdParty', inflow6term12: 'earlyClosing', inflow0: 'unknownPayer' };

export const examples = Object.entries(SUSPICIONS).map(([id, suspicion], at) => {
  // A receipt may lack a payer, a customer or a loan. Empty strings stand in, and without a loan
  // no contract is looked up.
  const { date, amount, payer = '', payerName, customers: [customer = ''] = [], loan } = find(receipts, id);
  return written(`suspicious${at + 1}`, {
    custId: customer,
    custName: customer && nameOf(customer),
    contractNo: loan ? find(contracts, find(loans, loan).contract).code : '',
    payer: payerName ?? nameOf(payer),
    transactionDate: date,
    amount,
    suspicion,
    receiptId: id,
  });
});
