/** What other areas show of bills. */
export { openDetails } from './details';
export { BILL_KIND } from './records';
