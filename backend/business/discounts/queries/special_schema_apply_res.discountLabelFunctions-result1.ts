import type { StoredQuery } from '@backend/server/contract';

/** The ways of computing rents that were agreed with a debtor. */
export const query: StoredQuery = ({ debtorId }, { store }) =>
  store
    .all('special_schema_apply_res')
    .filter(({ content }) => Boolean(debtorId) && content.formData.debtorId === debtorId)
    .map(({ content }) => ({ algTemplate: content.formData.algTemplate }));
