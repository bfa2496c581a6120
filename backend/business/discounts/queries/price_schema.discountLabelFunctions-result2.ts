import type { StoredQuery } from '@backend/server/contract';

/** The ways of computing rents that a business unit of customers has. */
export const query: StoredQuery = ({ businessUnit }, { store }) =>
  store
    .all('price_schema')
    .filter(({ content: { formData } }) => formData.state === '1' && formData.businessUnit === businessUnit)
    .map(({ content }) => ({ algTemplate: content.formData.algTemplate }));
