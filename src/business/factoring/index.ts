/** What other payments share with those of factoring contracts. */
export { type BankInstruction, payeeFault } from './paymentRequests';
