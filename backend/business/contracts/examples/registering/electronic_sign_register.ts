/** Who signs contracts electronically. */
import { companyOf } from '@backend/story/customers';
import { userId, written } from '@backend/story/records';

const hospital = companyOf('cust1001');

/**
 * userKind '0' makes this a company, so the record carries enterpriseName, licenseNum, legalPerson
 * and agentName but no personName. Name and credit code are read from the customer and stay in
 * step with it.
 */
export const examples = [
  written(
    'registration1001',
    {
      userId: userId('BP1001'),
      userKind: '0',
      enterpriseName: hospital.name,
      licenseNum: hospital.creditCode,
      legalPerson: '陆建平',
      agentName: '刘洋',
      idNumber: '320199198506071235',
      telephone: '13700000101',
      email: 'liuyang@example.com',
    },
    { by: 'BP1001', on: -416 },
  ),
];
