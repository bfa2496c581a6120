import type { StoredQuery } from '@backend/server/contract';

/** Which customers of an application hand in documents. */
export const query: StoredQuery = ({ applyId }, { store }) =>
  store
    .all('limit_annual_choose')
    .filter(({ content }) => content.formData.applyId === applyId)
    .map((document) => ({ ...document }));
