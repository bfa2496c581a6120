/*
 * Sets which roles may write to three collections about collateral, and adds a condition for
 * keeping entries to the first of them.
 */
import type { Rules } from '@backend/server/collectionRules';
import { isInProcess } from '@backend/workflow/subjects';
import { hasLoan } from './agreed';

/** Securities are for the staff to read; these work on them. */
const held = { write: ['Sales', 'CA', 'OP', 'OPTL', 'Legal'] } as const;

export const rules: Rules = {
  assets_collateral_info: {
    ...held,
    // Both must hold: the project has a loan, and no process has this very entry in hand.
    isKept: (collateral, _, store) =>
      hasLoan(store, collateral.content.formData.projectUniqueId) &&
      !isInProcess(store, 'assets_collateral_info', collateral),
  },
  assets_collateral_registration: held,
  assets_collateral_valuation: held,
};
