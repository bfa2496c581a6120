import type { Rules } from '../rules';

/** Securities are for the staff. */
export const rules: Rules = {
  assets_collateral_info: {},
  assets_collateral_registration: {},
  assets_collateral_valuation: {},
};
