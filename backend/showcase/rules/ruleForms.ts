/** Forms in which rules are tried, and what they are checked against. */
import type { Rules } from '@backend/server/collectionRules';

/** Account managers fill them in. */
const open = { write: 'staff' } as const;

export const rules: Rules = {
  example_change: open,
  example_choice: open,
  example_fund_costs: open,
  example_identity: open,
  example_parties: open,
  example_settlement: open,
};
