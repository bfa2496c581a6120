import type { StoredQuery } from '@backend/server/contract';
import { quarterOf } from '@/business/assets/quarter';
import { approvedIn, rowOf } from '../recognitions';

/** What was approved for the quarter that holds a day; without one, for all. */
export const query: StoredQuery = ({ 'queryFormData.quarter': day }, { store }) =>
  approvedIn(store)
    .filter(({ content }) => !day || content.formData.quarter === quarterOf(String(day)))
    .toSorted((one, other) =>
      String(other.content.formData.quarter).localeCompare(String(one.content.formData.quarter)),
    )
    .map((one) => ({ ...rowOf(store, one) }));
