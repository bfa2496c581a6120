/** What the firm has done about a customer who is late stands among the collectors' records, beside what they note. */
import type { Store } from '@backend/server/contract';
import { save } from '@backend/store/versions';
import type { CollectionDetail } from '@/business/collection/records';
import { dayOf, overdueOf, recordsOf } from './overdueCustomers';

interface Happening {
  store: Store;
  now: Date;
  record: { createdUserId?: string };
}

type Step = Required<Pick<CollectionDetail, 'collectionMethod' | 'traceType' | 'traceDetails'>>;

export function noteStep({ store, now, record: { createdUserId } }: Happening, customerId: string, step: Step): void {
  const customer = store.find('customer_basic_info_res', customerId)?.content.formData;
  if (!customer) return;
  const { overdueAmount = 0, maxArrear = 0 } = overdueOf(store, customerId, dayOf(now)) ?? {};
  const [last] = recordsOf(store, customerId);
  const formData = {
    uniqueId: customerId,
    custId: customer.custId,
    custName: customer.custName,
    collector: customer.collector,
    overdueAmount,
    overdueMaxDay: maxArrear,
    traceCreator: createdUserId,
    traceDate: dayOf(now),
    // Whoever was to be called again still is.
    nextTraceDate: last?.content.formData.nextTraceDate,
    ...step,
    _isValidate: true,
  };
  save(store, 'collection_detail', { schemaUniqueCode: 'collectionDetailEdit', content: { formData } }, createdUserId);
}
