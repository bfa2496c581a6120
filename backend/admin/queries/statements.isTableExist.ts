import type { StoredQuery } from '@backend/server/contract';

/** Counts the tables of the name that stands first among the values. */
export const query: StoredQuery = ({ 0: name }, { store }) => {
  const isThere = typeof name === 'string' && !name.startsWith('_') && store.all(name).length > 0;
  return [{ tableCount: isThere ? 1 : 0 }];
};
