/** What other areas ask about receipts and what is owed. */
export { readBookkeeping, type Term } from './bookkeepingSearch';
export { queryByBusiness } from './loanQuery';
export { AMOUNT_TYPE, type Debt, isMoney, openOf } from './receivables';
export { getFinanceYearAndPeriod, reRunBFCompare, reverseVerification } from './verificationService';
