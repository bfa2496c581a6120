/** What the firm's prices are computed from. */
import type { Rules } from '../rules';

const priced = { write: ['param:edit'] } as const;

export const rules: Rules = {
  alg_template_config: priced,
  manufacturer_alg_template_config: priced,
  multiple_fund_cost_rate: priced,
  price_reference_data: priced,
  price_schema: priced,
};
