/*
 * Makes the one package of contracts for the deal contract1, named after the deal's code and its
 * customer.
 */
import { nameOf } from '@backend/story/customers';
import { contracts, find } from '@backend/story/deals';
import { written } from '@backend/story/records';

const { code, customer, signed } = find(contracts, 'contract1');

export const examples = [
  written(
    'contractpackage1',
    { templatePackageId: 'templatepackage1', name: `${code} ${nameOf(customer)}` },
    { by: 'chenjing', on: -signed - 5 },
  ),
];
