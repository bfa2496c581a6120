import type { Rules } from '../rules';

export const rules: Rules = {
  // What a customer hands in for the review of its limit.
  limit_annual_documents: { customer: 'custId', write: 'everybody' },
  limit_annual_review: {},
  limit_credit_apply: {},
  limit_credit_info: { customer: 'custId' },
  lpc_waive_info: {},
  paymentApply_Info: {},
  pricing_special_apply: {},
  projectFacting_basic_info: {},
  project_DataList_Info: {},
  project_basic_info: {},
};
