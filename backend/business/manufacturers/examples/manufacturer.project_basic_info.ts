/*
 * Shows two projects of manufacturers, the current and the former one, each with totals over its
 * own lessees. The totals are reckoned from the lessees' amounts, so they stay right when a lessee
 * is added or changed.
 */
import { examples as customers } from '@backend/business/customers/examples/customer_basic_info';
import { companyOf } from '@backend/story/customers';
import { formerProgramme, lent, lessees, programme } from '@backend/story/manufacturer';
import { released, userId } from '@backend/story/records';
import { multiply, sumOf } from '@/core/money';

const { name, number, manager } = companyOf(programme.manufacturer);

const sums = (some: readonly { amount: number }[]) => {
  const principalSum = sumOf(some, 'amount');
  // Fees are shares of the principal, 1% for handling and 0.5% for service: 1,000,000 financed
  // makes 10,000 and 5,000.
  const chargeAmountSum = multiply(principalSum, 0.01);
  return { principalSum, chargeAmountSum, serviceChargeSum: multiply(principalSum, 0.005), _isValidate: true };
};

/**
 * The former manufacturer's name is looked up among the example customers; were it not there,
 * custName would be undefined.
 */
export const examples = [
  released(
    programme.id,
    {
      projectNo: 'P0009',
      projectName: programme.name,
      custId: programme.manufacturer,
      custName: name,
      customerId: number,
      businessType: 'lease',
      primaryMG: userId(manager),
      ...sums(lessees),
    },
    { by: manager, on: -40, schemaUniqueCode: 'manufacturerProject' },
  ),
  released(
    formerProgramme.id,
    {
      projectNo: 'P1001',
      projectName: formerProgramme.name,
      custId: formerProgramme.manufacturer,
      custName: customers.find(({ id }) => id === formerProgramme.manufacturer)?.content.formData.custName,
      businessType: 'lease',
      primaryMG: userId('sunli'),
      ...sums(lent),
    },
    { by: 'sunli', on: -460, schemaUniqueCode: 'manufacturerProject' },
  ),
];
