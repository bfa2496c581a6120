import type { Rules } from '@backend/server/collectionRules';

/** Securities are for the staff to read; these work on them. */
const held = { write: ['Sales', 'CA', 'OP', 'OPTL', 'Legal'] } as const;

export const rules: Rules = {
  assets_collateral_info: held,
  assets_collateral_registration: held,
  assets_collateral_valuation: held,
};
