import type { Rules } from '../rules';

/** Customers follow their contracts, payments and rents; prices and securities are for the staff. */
export const rules: Rules = {
  contract_main_info: { customer: 'custId' },
  contract_loan_info: { customer: 'custId' },
  contract_accessory_info: {},
  contract_accessory_list: {},
  contract_factor_main_info: {},
  project_quotation_info: {},
  quotation_collection: {},
  first_repay_reference: { write: ['admin'] },
  rent_collection: { customer: 'custId' },
  document_list_info: {},
};
