/** What only shows the engines, to the staff. */
import type { Rules } from '../rules';

/**
 * Empty entries set no reader, writer or check of their own, so these collections get whatever
 * holds by default for `Rules`.
 */
export const rules: Rules = {
  example_contract: {},
  example_customer: {},
  example_demo: {},
  example_display: {},
  example_loan: {},
  example_rates: {},
  example_dates: {},
  example_charges: {},
  example_note: {},
  example_number: {},
  example_receivable: {},
  example_region: {},
  example_tabs: {},
  example_visit: {},
  example_widgets: {},
};
