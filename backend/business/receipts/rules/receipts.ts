import type { Rules } from '@backend/server/collectionRules';
import type { Flow } from '@/business/receipts/records';
import { isRemovable } from '../flows';

export const rules: Rules = {
  // Follow the schedules and the money that comes in: `backend/business/receipts/receivables.ts` alone writes them.
  account_receivable: { customer: 'custId', write: 'nobody' },
  // The bank's statements bring them, and `flows.ts` alone changes them. Nobody keeps one that was imported by mistake.
  transflow_collection: {
    write: ['verification:verifConfirm'],
    objection: () => '流水只能由银行对账单导入 / Receipts come from the bank’s statements',
    isKept: ({ content }) => !isRemovable(content.formData as unknown as Flow),
  },
  verficationItem_collection: {},
  // Computed from what is owed and paid: `bookkeeping.ts`.
  contract_bookkeeping: { customer: 'custId' },
  // Records of what was settled by hand; the money itself goes by `flows.ts`.
  rent_liquidated_info: { write: ['verification:verifConfirm'], remove: 'nobody' },
  deduction_over_info: { write: ['verification:verifConfirm'], remove: 'nobody' },
  receivable_service_info: {},
  direct_debit_info: {},
  // From where the firm itself pays.
  vorb_payment_info: { read: ['Finance', 'CFO'], write: ['Finance', 'CFO'] },
};
