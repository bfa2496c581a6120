import type { StoredQuery } from '@backend/server/contract';

/** The released assessments with the customers that each is about, the newest last. */
export const query: StoredQuery = (_values, { store }) =>
  store
    .all('introducer_assessment_info_res')
    .slice()
    .sort((one, other) => (one.alteredTime ?? '').localeCompare(other.alteredTime ?? ''))
    .map(({ schemaUniqueCode, content: { formData } }) => ({
      custIds: formData.custIds,
      info: formData,
      schemaUniqueCode,
    }));
