import type { StoredQuery } from '@backend/server/contract';
import { sortBy } from 'lodash-es';

/** The cost of funds for a term, the earliest first. */
export const query: StoredQuery = ({ term }, { store }) => {
  const rates = store
    .all('multiple_fund_cost_rate')
    .filter(({ content: { formData } }) => formData.term === term && formData.state === '1')
    .map(({ uniqueId, schemaUniqueCode, content: { formData } }) => ({ ...formData, uniqueId, schemaUniqueCode }));
  return sortBy(rates, 'effectiveDate');
};
