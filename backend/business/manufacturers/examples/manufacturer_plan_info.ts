/*
 * Shows a plan that a manufacturer offers its lessees: 24 equal rents at 6.5% a year.
 */
import { englishOf, nameOf } from '@backend/story/customers';
import { programme } from '@backend/story/manufacturer';
import { written } from '@backend/story/records';

/**
 * A quotation copies the period, the rate and the way of reckoning from here when the plan is
 * picked.
 */
export const examples = [
  written(
    'plan9',
    {
      quotationName: '24期等额本息',
      custId: programme.manufacturer,
      custName: nameOf(programme.manufacturer),
      custEnName: englishOf(programme.manufacturer),
      leasePeriod: 24,
      annualInterestRate: 6.5,
      algTemplate: '1',
      rentalFrequency: '1',
      _isValidate: true,
    },
    { by: 'chenjing', on: -50, schemaUniqueCode: 'manufacturerPlan' },
  ),
];
