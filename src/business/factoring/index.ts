/** What other payments share with those of factoring contracts. */
export { type BankInstruction, payeeFault } from './paymentRequests';
/** What was sold with a contract, wherever it stands in it. */
export { receivablesIn, SOLD } from './receivables';
