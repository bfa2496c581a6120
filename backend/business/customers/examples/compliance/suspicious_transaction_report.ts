/*
 * One released report on inflow6term12, the receipt listed among the alerts as earlyClosing.
 */
import { nameOf } from '@backend/story/customers';
import { released } from '@backend/story/records';

const CUSTOMER = 'cust1006';

export const examples = [
  released(
    'suspicionreport6',
    { custUniqueId: CUSTOMER, custName: nameOf(CUSTOMER), receiptId: 'inflow6term12', isDobious: 'isDobious' },
    { by: 'lina', on: -3 },
  ),
];
