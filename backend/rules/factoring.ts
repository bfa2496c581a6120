import type { Rules } from '../rules';

/** What the staff note before a further payment. */
export const rules: Rules = {
  factor_payment_info: {},
  factor_risk_condition: { write: ['Sales', 'OP', 'OPTL'] },
  customer_change_info: {},
  supplier_customer_info: { write: ['Sales'] },
};
