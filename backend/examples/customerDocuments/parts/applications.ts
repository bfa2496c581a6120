/** The applications for which the hospital handed in its documents. The first was approved, which releases them. */
import { companyOf } from '../../../story/customers';

export const hospital = companyOf('cust1001');
/** The documents that are asked of it. */
export const CATEGORY = 'HCprivatehospital';

export const applications = [
  { applyId: 'apply1', list: 'documentlist1', schedule: 'schedule1', on: -456 },
  { applyId: 'apply7', list: 'documentlist7', schedule: 'schedule7', on: -9 },
] as const;
