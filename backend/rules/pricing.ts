/** What the firm's prices are computed from. */
import type { Rules } from '../rules';

export const rules: Rules = {
  multiple_fund_cost_rate: {},
  price_reference_data: {},
  price_schema: {},
};
