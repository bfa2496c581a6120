import type { Rules } from '../rules';

export const rules: Rules = {
  // Follow the schedules and the money that comes in: `rents/receivables.ts` alone writes them.
  account_receivable: { customer: 'custId', write: 'nobody' },
  transflow_collection: {},
  // From where the firm itself pays.
  vorb_payment_info: { read: ['Finance', 'CFO'], write: ['Finance', 'CFO'] },
};
