/** What only shows the engines, to the staff. */
import type { Rules } from '@backend/server/collectionRules';

/** Account managers fill them in. */
const open = { write: 'staff' } as const;

export const rules: Rules = {
  example_contract: open,
  example_customer: open,
  example_demo: open,
  example_display: open,
  example_loan: open,
  example_rates: open,
  example_dates: open,
  example_charges: open,
  example_note: open,
  example_number: open,
  example_receivable: open,
  example_region: open,
  example_tabs: open,
  example_visit: open,
  example_widgets: open,
};
