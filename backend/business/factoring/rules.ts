import type { Rules } from '@backend/server/collectionRules';

/** What the staff note before a payment, and what payments have used up of their agreement. */
export const rules: Rules = {
  paymentApply_Info: {},
  // How accounting books a kind of payment.
  posting_Instructions_Info: { write: ['Finance', 'CFO'] },
  factor_payment_info: {},
  contract_invoice_info: { customer: 'custId' },
  customer_change_info: {},
  supplier_customer_info: { write: ['Sales'] },
};
