/*
 * Supplies the values that fill in the proof of ownership for one lease. Each value goes through
 * the same lookup, which refuses a lease that isn't paid up by the day of the call.
 */
import { LESSEES } from '@backend/business/schedules/lessees';
import type { Documents, Facts } from '@backend/office/documents';
import { unprocessable } from '@backend/server/calls';
import { releasedOf } from '@backend/store/versions';
import dayjs from 'dayjs';
import type { LeasedThing } from '@/business/manufacturers/records';
import { PAID_UP, standingOfLease } from './leaseStanding';

/** The thing that a lessee has paid up; nobody else's becomes the lessee's. */
function thing({ asked, call }: Facts): LeasedThing & { lessee?: unknown } {
  // Only the released lease counts, and a missing leaseId is looked up as an empty text.
  const lease = call.store.find(releasedOf(LESSEES.leases), String(asked.leaseId ?? ''));
  // A lease that isn't found is answered like an unpaid one.
  if (!lease || standingOfLease(call.store, lease, dayjs(call.now()).format('YYYY-MM-DD')).status !== PAID_UP) {
    throw unprocessable('租金尚未付清 / The rents are not all paid yet');
  }
  const own = lease.content.formData as LeasedThing;
  // The lessee's name is read from the quotation of the lease; without one, lessee stays
  // undefined.
  const quotation = call.store.find(releasedOf(LESSEES.quotations), String(own.projectQuotationUniqueId));
  return { ...own, lessee: quotation?.content.formData.custName };
}

export const documents: Documents = {
  ownershipTransferProve: {
    lesseeName: (facts) => thing(facts).lessee,
    thingName: (facts) => thing(facts).leasesName,
    thingModel: (facts) => thing(facts).modelLeaseItem,
    thingCount: (facts) => thing(facts).count0,
  },
};
