import { releaseSchedule } from '../rents/documents';
import type { Rules } from '../rules';

/** Customers follow their contracts, payments and rents; prices and securities are for the staff. */
export const rules: Rules = {
  contract_main_info: { customer: 'custId', onRelease: releaseSchedule },
  contract_loan_info: { customer: 'custId', onRelease: releaseSchedule },
  contract_accessory_info: {},
  contract_accessory_list: {},
  contract_factor_main_info: {},
  project_quotation_info: {},
  quotation_collection: { write: 'staff', onRelease: releaseSchedule },
  first_repay_reference: { write: ['admin'] },
  // The rent service makes them from the terms: nobody writes a schedule by hand.
  rent_collection: { customer: 'custId', write: 'nobody' },
  contract_adjust_info: { customer: { loanId: 'contract_loan_info' }, write: 'staff' },
  contract_startingRent_info: { customer: { loanUniqueId: 'contract_loan_info' }, write: 'staff' },
  document_list_info: {},
};
