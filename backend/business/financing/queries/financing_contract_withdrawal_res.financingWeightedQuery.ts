import type { StoredQuery } from '@backend/server/contract';
import { weighted } from '../borrowingBalances';

export const query: StoredQuery = (_, { store, now }) => weighted(store, now());
