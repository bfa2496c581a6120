import type { Rules } from '@backend/server/collectionRules';

export const rules: Rules = {
  // `backend/business/accounting/entries.ts` alone writes them.
  voucher_entity: { write: 'nobody' },
  voucher_template: { write: ['Finance', 'CFO'] },
};
