/** Which customers handed in their documents for which applications. The first was approved, which releases them. */
import { companyOf } from '@backend/story/customers';

const hospital = companyOf('cust1001');

export const applications = [
  { customer: hospital, applyId: 'apply1', list: 'documentlist1', schedule: 'schedule1', on: -456 },
  { customer: hospital, applyId: 'apply7', list: 'documentlist7', schedule: 'schedule7', on: -9 },
  { customer: companyOf('cust1006'), applyId: 'apply7', list: 'documentlist7b', schedule: 'schedule7b', on: -9 },
  { customer: companyOf('cust1008'), applyId: 'apply7', list: 'documentlist7c', schedule: 'schedule7c', on: -9 },
] as const;
