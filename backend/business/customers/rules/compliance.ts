import type { Rules } from '@backend/server/collectionRules';

/** What the firm thinks of others is no business of its partners. */
const watched = { write: ['admin', 'CA', 'CRO'] } as const;

export const rules: Rules = {
  black_customer: watched,
  customer_screen_info: watched,
  suspicious_transaction_info: watched,
  suspicious_transaction_report: watched,
  assess_form_info: watched,
  customer_compliance_result: watched,
  customer_personal_result: watched,
  param_intercept_info: watched,
};
