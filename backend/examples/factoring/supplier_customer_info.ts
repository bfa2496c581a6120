/*
 * Links sellers to the customers they supply, as read from the contracts. Contracts whose seller
 * is the customer itself are left out.
 */
import { uniqBy } from 'lodash-es';
import { companyOf, nameOf } from '../../story/customers';
import { contracts } from '../../story/deals';
import { day, written } from '../../story/records';

/** Each seller with each customer that a contract names beside it. */
const pairs = uniqBy(
  contracts.filter(({ seller, customer }) => seller !== customer),
  ({ seller, customer }) => `${seller} ${customer}`,
);

/**
 * uniqBy keeps the first contract listed for a pair, so since is its signing day, even if a later
 * entry was signed earlier.
 */
export const examples = pairs.map(({ seller, customer, signed }) =>
  written(
    `supplierOf${customer}-${seller}`,
    {
      supplierId: seller,
      supplierName: nameOf(seller),
      customerId: customer,
      customerName: nameOf(customer),
      since: day(-signed),
    },
    { by: companyOf(customer).manager, on: -signed, schemaUniqueCode: 'supplierCustomer' },
  ),
);
