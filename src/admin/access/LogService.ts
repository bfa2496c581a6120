/** What users did and when they signed in, and the server's cache of access data. */

import type { Page } from '@/core/documents';
import { withQuery } from '@/core/routing/addresses';
import { type Paging, read, write } from './calls';

type Fields = Record<string, unknown>;
type Logged = Page<Fields>;

const LOG = '/api/rbac/log';
const CACHE = '/api/rbac/redis';

/**
 * The pager is spread last, so its values win over filters of the same name; without one only the
 * filters are sent.
 */
export const getPageList = ({ pager, ...fields }: Fields & { pager?: Paging }) =>
  read<Logged>(LOG, { ...fields, ...pager });
/**
 * The filters go into the address and decide which entries are deleted.
 */
export const deleteOperationLogs = (query: Fields) => write('DELETE', withQuery(LOG, query));
export const getauditlist = (query: Fields) => read<Fields[]>(`${LOG}/info/summary`, query);
export const getLoginListPage = ({ pager, ...fields }: Fields & { pager?: Paging }) =>
  read<Logged>(`${LOG}/info/login`, { ...fields, ...pager });
/**
 * Takes its paging as `page`, where the logs take `pager`.
 */
export const getCachePageLIst = ({ page, ...fields }: Fields & { page?: Paging }) =>
  read<Logged>(CACHE, { ...fields, ...page });
/**
 * Sends no filter: this is for the whole cache.
 */
export const deleteCacheAll = () => write('DELETE', CACHE);
