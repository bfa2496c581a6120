import type { Rules } from '../rules';

export const rules: Rules = {
  // Follow the schedules and the money that comes in: `rents/receivables.ts` alone writes them.
  account_receivable: { customer: 'custId', write: 'nobody' },
  transflow_collection: {},
};
