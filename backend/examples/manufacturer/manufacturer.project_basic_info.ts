/*
 * Builds the one project that stands above all lessees of the programme. Its principal is the sum
 * of their amounts, so it follows when a lessee is added or changed. The charge is 1 % of it:
 * 1,000,000 gives 10,000.
 */
import { multiply, sumOf } from '@/core/money';
import { companyOf } from '../../story/customers';
import { lessees, programme } from '../../story/manufacturer';
import { released, userId } from '../../story/records';

const { name, number, manager } = companyOf(programme.manufacturer);
const principalSum = sumOf(lessees, 'amount');

export const examples = [
  released(
    programme.id,
    {
      projectNo: 'P0009',
      projectName: programme.name,
      custId: programme.manufacturer,
      custName: name,
      customerId: number,
      principalSum,
      chargeAmountSum: multiply(principalSum, 0.01),
      serviceChargeSum: 0,
      primaryMG: userId(manager),
      _isValidate: true,
    },
    { by: manager, on: -40 },
  ),
];
