import type { Store } from '@backend/server/contract';
import { COMPANIES } from '@backend/server/customerRights';
import { englishNameOf } from '@backend/server/customers';

/** What a contract says of its customer: whoever looks after it, and the department whose business it counts as. */
export function customerFields(store: Store, custId: unknown) {
  const { custId: custCode, primaryMG, ChiefDept } = store.find(COMPANIES, String(custId))?.content.formData ?? {};
  return { custCode, custEnName: englishNameOf(store, custId), primaryMG, chiefDept: ChiefDept };
}
