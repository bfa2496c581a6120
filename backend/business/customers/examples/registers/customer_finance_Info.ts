/** What the finance system knew of customers when they were last asked for. */
import { type Company, companies } from '@backend/story/customers';
import { day, idOf, released } from '@backend/story/records';

/** Its number as a vendor. */
export const vendorOf = ({ number }: Pick<Company, 'number'>) => `V${number.slice(-6)}`;

const FETCHED = ['cust1001', 'cust1003', 'cust1007'];

export const examples = companies
  .filter(({ id }) => FETCHED.includes(id))
  .map(({ id, number }) =>
    released(
      idOf('finance', id),
      {
        customerId: id,
        customerUniqueId: id,
        AP1VendorNo: vendorOf({ number }),
        ARCustomerNo: `C${number.slice(-6)}`,
        creditTerm: 30,
        synchronisedOn: `${day(-30)} 09:30:00`,
        _isValidate: true,
      },
      { by: 'wangqiang', on: -30, schemaUniqueCode: 'financeInfo' },
    ),
  );
