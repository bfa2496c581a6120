import type { Rules } from '@backend/server/collectionRules';

export const rules: Rules = {
  // Follow the schedules and the money that comes in: `backend/business/receipts/receivables.ts` alone writes them.
  account_receivable: { customer: 'custId', write: 'nobody' },
  transflow_collection: {},
  // From where the firm itself pays.
  vorb_payment_info: { read: ['Finance', 'CFO'], write: ['Finance', 'CFO'] },
};
