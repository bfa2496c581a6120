/** What the firm's prices are computed from. */
import type { Rules } from '../rules';

const priced = { write: ['param:edit'] } as const;

export const rules: Rules = {
  multiple_fund_cost_rate: priced,
  price_reference_data: priced,
  price_schema: priced,
};
