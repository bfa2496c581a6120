export { query } from './bill_info.invoiceDetailManage';
