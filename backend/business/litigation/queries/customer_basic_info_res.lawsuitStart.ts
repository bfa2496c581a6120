/** Who can be sued: customers who are late. */
export { query } from '@backend/business/collection/queries/customer_basic_info_res.overdueCustomers';
