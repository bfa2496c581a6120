export { query } from './account_receivable.invoiceManage';
