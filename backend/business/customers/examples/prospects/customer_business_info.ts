/** A company that might become a customer, and one that has. */
import { companyOf } from '@backend/story/customers';
import { released, userId, written } from '@backend/story/records';

/**
 * Taken from the company itself, so that the prospect and the customer it became agree in name,
 * credit code and business field.
 */
const { name, english, creditCode, businessUnit } = companyOf('cust1009');

/**
 * The first is merely written, with customerStatus '1'; the second is released, with '0'. The
 * origin takes the bare login, whereas primaryMG needs the id that userId makes of it.
 */
export const examples = [
  written(
    'business1',
    {
      fileNumber: 'SJ000001',
      custName: '镇江润和康复医院有限公司',
      custEnglishName: 'Zhenjiang Runhe Rehabilitation Hospital',
      licenseNum: '91321102MA7K2C9T4E',
      businessUnit: '1',
      customerStatus: '1',
      contact: '姚静',
      cellNum: '13700000121',
      primaryMG: userId('wutong'),
      _isValidate: true,
    },
    { by: 'wutong', on: -20, schemaUniqueCode: 'businessCustBasicInfo' },
  ),
  released(
    'business2',
    {
      fileNumber: 'SJ000002',
      custName: name,
      custEnglishName: english,
      licenseNum: creditCode,
      businessUnit,
      customerStatus: '0',
      contact: '石磊',
      cellNum: '13700000901',
      primaryMG: userId('wutong'),
      _isValidate: true,
    },
    { by: 'wutong', on: -60, schemaUniqueCode: 'businessCustBasicInfo' },
  ),
];
