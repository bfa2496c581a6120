import type { Call, Stored, StoredQuery } from '@backend/server/contract';
import { runningFlowsOf } from '../limitLife';

/** A released limit with its working copy, and with the processes that this is in just now. */
export const withFlows = ({ store }: Call, { uniqueId, commitId, content }: Stored) => {
  const limit = store.find('limit_credit_info', uniqueId);
  const flow = runningFlowsOf(store, limit?.content.formData.applyId);
  return { uniqueId, commitId, content, limit: { ...limit, flow } };
};

export const query: StoredQuery = ({ uniqueId }, call) => {
  const limit = call.store.find('limit_credit_info_res', String(uniqueId));
  return limit ? [{ customerList: [withFlows(call, limit)] }] : [];
};
