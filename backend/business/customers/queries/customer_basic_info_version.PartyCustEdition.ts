import type { StoredQuery } from '@backend/server/contract';

/** The versions of a company, the newest first, each with its header as it was then. */
export const query: StoredQuery = ({ custId }, { store }) => {
  const headers = new Map(store.all('customer_basic_info_his').map((header) => [header.commitId, header]));
  return store
    .all('customer_basic_info_version')
    .filter(({ content }) => content.formData.uniqueId === custId)
    .map((version) => ({ ...version, customer: headers.get(version.commitId) }))
    .sort((one, other) => (other.version ?? 0) - (one.version ?? 0));
};
