import type { StoredQuery } from '@backend/server/contract';
import { GROUP } from '@/business/collection/records';
import { groupOf } from '../collectors';

/** Who collects from a customer, told by the group in which that collector works. */
export const query: StoredQuery = ({ custId }, { store }) => {
  const collector = store.find('customer_basic_info_res', String(custId))?.content.formData.collector;
  if (!collector) return [];
  return [{ [groupOf(store, collector) === GROUP.field ? 'collectorFieldOld' : 'collectorPredueOld']: collector }];
};
