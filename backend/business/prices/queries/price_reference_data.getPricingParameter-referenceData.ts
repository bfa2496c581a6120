import type { StoredQuery } from '@backend/server/contract';
import { timeText } from '@backend/store/store';
import { sortBy } from 'lodash-es';

/** The parameters that come into force after today, the next ones first. */
export const query: StoredQuery = (_, { store, now }) => {
  const currentDate = timeText(now()).slice(0, 10);
  const rows = store
    .all('price_reference_data')
    .map(({ content: { formData } }) => ({ ...formData, currentDate }) as Record<string, unknown>)
    .filter(({ state, effectiveDate }) => state === '1' && String(effectiveDate) > currentDate);
  return sortBy(rows, 'effectiveDate');
};
