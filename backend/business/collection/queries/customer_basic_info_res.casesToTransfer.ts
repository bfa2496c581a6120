export { query } from './customer_basic_info_res.overdueCustomers';
