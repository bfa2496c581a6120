/** What may become a deal. */
import { companyOf } from '@backend/story/customers';
import { userId, written } from '@backend/story/records';

const { id, name, number, creditCode } = companyOf('cust1010');

const followed = { isBP: '0', primaryMG: userId('wutong') };

/**
 * The state of an opportunity equals the opinion of its latest example talk, and its day is that
 * of the first one: '2' and -75 for the hospital, '1' and -20 for the clinic. Change them together
 * with the talks.
 */
export const examples = [
  written(
    'opportunity1010',
    {
      ...followed,
      BPName: name,
      BPCode: number,
      custId: id,
      licenseNum: creditCode,
      need: '更新磁共振设备一台',
      amount: 6_000_000,
      BPState: '2',
    },
    { by: 'wutong', on: -75 },
  ),
  written(
    'opportunity0',
    {
      ...followed,
      BPName: '镇江润和康复医院有限公司',
      BPCode: 'SJ000001',
      custId: 'business1',
      licenseNum: '91321102MA7K2C9T4E',
      need: '康复科设备更新，拟直租',
      BPState: '1',
    },
    { by: 'wutong', on: -20 },
  ),
];
