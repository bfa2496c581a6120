import { nameOf } from '@backend/story/customers';
import { released } from '@backend/story/records';

/** A debtor that is late for three months. */
const CUSTOMER = 'cust1005';

export const examples = [
  released(
    'assess5',
    { customerUniqueId: CUSTOMER, custName: nameOf(CUSTOMER), risk: 'class4' },
    { by: 'lina', on: -34 },
  ),
];
