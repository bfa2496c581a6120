/** Stands in for the finance system, from which the platform fetches what it knows of a customer. */

import { unprocessable } from '@backend/server/calls';
import type { Routes } from '@backend/server/contract';
import { timeText } from '@backend/store/store';
import { save } from '@backend/store/versions';

export const callers = 'staff';

const COLLECTION = 'customer_finance_Info';

/** The finance system has lost this customer. */
const UNKNOWN = 'cust1011';

export const routes: Routes = {
  /** The flag says whether there was anything new. */
  'POST /api/contract/cmsInfo/:customerId': (call) => {
    const { customerId = '' } = call.params;
    const customer = call.store.find('customer_basic_info_res', customerId)?.content.formData;
    if (!customer || customerId === UNKNOWN)
      throw unprocessable('财务系统没有该客户 / The finance system has no such customer');
    const known = call.store.all(COLLECTION).find(({ content }) => content.formData.customerId === customerId);
    const number = String(customer.custId).slice(-6);
    const fetched = { AP1VendorNo: `V${number}`, ARCustomerNo: `C${number}`, creditTerm: 30 };
    const before = known?.content.formData;
    if (Object.entries(fetched).every(([name, value]) => before?.[name] === value))
      return { content: { flag: 'false' } };
    const links = { customerId, customerUniqueId: customerId };
    const formData = { ...before, ...links, ...fetched, synchronisedOn: timeText(call.now()) };
    save(
      call.store,
      COLLECTION,
      { id: known?.id, schemaUniqueCode: 'financeInfo', content: { formData } },
      call.user.id,
    );
    return { content: { flag: 'true' } };
  },
};
