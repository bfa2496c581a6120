import { companyOf } from '@backend/story/customers';
import { idOf, released } from '@backend/story/records';

const { id, name, manager, businessUnit } = companyOf('cust1009');

/** What the introducer wanted to sell in the last two years, in units of 10,000 yuan. */
export const examples = [1, 2].map((yearsAgo, at) =>
  released(
    idOf('sellvolume', id, at),
    {
      customerId: id,
      customerUniqueId: id,
      custName: name,
      age: String(new Date().getFullYear() - yearsAgo),
      bu: businessUnit,
      sellTarget: 2400 / yearsAgo,
      sellVolume: 2130 / yearsAgo,
      performance: 88.75,
      _isValidate: true,
    },
    { by: manager, on: -30, schemaUniqueCode: 'sellVolumeManage' },
  ),
);
