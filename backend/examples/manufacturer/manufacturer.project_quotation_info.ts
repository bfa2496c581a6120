/*
 * Turns each lessee into a released quotation under the lessee's own id, which the records of
 * devices and loans refer to as `projectQuotationUniqueId`. The charge is 1 % of the amount, so
 * 500,000 gives 5,000.
 */
import { multiply } from '@/core/money';
import { lessees, programme } from '../../story/manufacturer';
import { released } from '../../story/records';

export const examples = lessees.map(({ id, name, amount }) =>
  released(
    id,
    {
      projectUniqueId: programme.id,
      custName: name,
      selectQuotationCode: '24期等额本息',
      assetsAmount: amount,
      principal: amount,
      leasePeriodStr: '24',
      annualInterestRate: 6.5,
      chargeAmount: multiply(amount, 0.01),
      serverAmount: 0,
      leasesName: '便携式彩色超声诊断仪',
      modelLeaseItem: 'TY-U60',
      count0: 1,
      unitPrice: amount,
      _isValidate: true,
    },
    { by: 'huangbo', on: -35 },
  ),
);
