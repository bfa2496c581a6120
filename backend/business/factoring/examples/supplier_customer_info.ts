/*
 * Makes one example record for each pair of seller and customer found in the contracts. Contracts
 * whose seller is the customer itself are left out, and several contracts of one pair count once.
 */
import { companyOf, nameOf } from '@backend/story/customers';
import { contracts } from '@backend/story/deals';
import { day, written } from '@backend/story/records';
import { uniqBy } from 'lodash-es';

/** Each seller with each customer that a contract names beside it. */
const pairs = uniqBy(
  contracts.filter(({ seller, customer }) => seller !== customer),
  ({ seller, customer }) => `${seller} ${customer}`,
);

/**
 * uniqBy keeps the first contract of a pair, so the start of the relation comes from the contract
 * listed first, which need not be the earliest.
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
