import type { Rules } from '../rules';

/** What the firm thinks of others is no business of its partners. */
export const rules: Rules = {
  black_customer: {},
  customer_screen_info: {},
  suspicious_transaction_info: {},
};
