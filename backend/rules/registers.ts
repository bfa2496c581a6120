import type { Rules } from '../rules';

export const rules: Rules = {
  customer_finance_Info: {},
  customer_company_info: {},
  Nurel_info_collection: {},
};
