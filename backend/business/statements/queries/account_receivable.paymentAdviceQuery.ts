export { query } from './account_receivable.choosePaymentAdvice';
