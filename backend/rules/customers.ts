import type { Rules } from '../rules';

export const rules: Rules = {
  // Whoever rates a customer also prohibits business with it.
  customer_basic_info: { isCustomer: true, copies: { 'PUT documents/updateFields': ['CA', 'CRO'] } },
  customer_person_info: { isCustomer: true },
  customer_account_info: { customer: 'customerId' },
  customer_contact_info: { customer: 'customerId' },
  // Decides what a business partner sees.
  customer_systemAccount_info: { customer: 'custId', write: ['user:edit'] },
  // What the staff think of a customer.
  customer_collection_info: {},
  customer_majorInfo_info: {},
  customer_manage_info: {},
  customer_rating_info: {},
  customer_shareholder_info: {},
  operation_working_mapping: {},
  site_visits_record: {},
  Opportunity_Info: {},
};
