/*
 * Shows the payout application of the current programme; its loans, account and charges point to
 * it by the id loanapplication9.
 */
import { companyOf } from '@backend/story/customers';
import { programme } from '@backend/story/manufacturer';
import { written } from '@backend/story/records';

export const examples = [
  written(
    'loanapplication9',
    {
      custId: programme.manufacturer,
      custName: companyOf(programme.manufacturer).name,
      projectNo: 'P0009',
      projectName: programme.name,
      projectUniqueId: programme.id,
    },
    { by: 'huangbo', on: -4 },
  ),
];
