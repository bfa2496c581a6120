import type { StoredQuery } from '@backend/server/contract';
import { orderBy } from 'lodash-es';
import { flowsIn } from '../items';

/** The receipts, the latest first. */
export const query: StoredQuery = (_, { store }) =>
  orderBy(flowsIn(store), ['transDate', 'transCode'], ['desc', 'desc']).map((flow) => ({
    ...flow,
    id: flow.flowid,
    uniqueId: flow.flowid,
  }));
