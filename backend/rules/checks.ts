/** Forms in which rules are tried, and what they are checked against. */
import type { Rules } from '../rules';

export const rules: Rules = {
  example_change: {},
  example_choice: {},
  example_fund_costs: {},
  example_identity: {},
  example_parties: {},
  example_settlement: {},
};
