export { query } from './account_receivable.receivableQuery';
