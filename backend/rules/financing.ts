import type { Rules } from '../rules';

/** The firm's own money concerns no customer. */
export const rules: Rules = {
  financing_contract_info: { write: 'staff' },
  financing_contract_withdrawal: { write: 'staff' },
  // The financing service makes them from the agreed principal.
  financing_repayment_plan: { write: 'nobody' },
};
