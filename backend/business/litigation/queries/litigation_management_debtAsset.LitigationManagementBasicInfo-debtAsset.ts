import type { StoredQuery } from '@backend/server/contract';
import { orderBy } from 'lodash-es';
import { DISPOSALS } from '@/business/litigation/records';
import { ofCase } from '../lawsuits';

/** What was disposed of in a case, the newest first. */
export const query: StoredQuery = ({ uniqueId }, { store }) =>
  orderBy(ofCase(store, DISPOSALS, uniqueId), ['createdTime', 'revision'], ['desc', 'desc']).map(({ id }) => ({
    id,
    uniqueId: id,
  }));
