import type { Rules } from '../rules';

export const rules: Rules = {
  account_receivable: { customer: 'custId' },
  transflow_collection: {},
};
