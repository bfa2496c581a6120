import { findRecord } from '@backend/server/access';
import type { StoredQuery } from '@backend/server/contract';

/** What people with these ids are called. */
export const query: StoredQuery = (ids, { store }) =>
  Object.values(ids).flatMap((id) => {
    const user = findRecord(store, 'sys_user', String(id));
    return user ? { USERNAME: user.name } : [];
  });
