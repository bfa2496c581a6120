import type { StoredQuery } from '@backend/server/contract';
import { partition } from 'lodash-es';
import { lineRows } from '../rows';

/** Lines to be cleared, and behind them those that are. */
export const query: StoredQuery = (_, { internals: { store } }) =>
  partition(lineRows(store), ({ clearingNo }) => !clearingNo).flat();
