/** What accounting asks of the service that books receipts. */
export { getFinanceYearAndPeriod, reRunBFCompare, reverseVerification } from './verificationService';
