/*
 * Writes the one contract package, named by the code and customer of the first deal and dated five
 * days before its signing.
 */
import { nameOf } from '../../story/customers';
import { contracts, find } from '../../story/deals';
import { written } from '../../story/records';

const { code, customer, signed } = find(contracts, 'contract1');

export const examples = [
  written(
    'contractpackage1',
    { templatePackageId: 'templatepackage1', name: `${code} ${nameOf(customer)}` },
    { by: 'chenjing', on: -signed - 5 },
  ),
];
