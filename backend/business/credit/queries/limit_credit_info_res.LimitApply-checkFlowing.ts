import type { StoredQuery } from '@backend/server/contract';
import { runningFlowsOf } from '../limitLife';

/** The limits that customers have, and whether somebody decides on them just now: in this application, or in another. */
export const query: StoredQuery = ({ custIds, applyId }, { store }) => {
  const asked = Array.isArray(custIds) ? custIds : [];
  return store
    .all('limit_credit_info_res')
    .filter(({ content }) => asked.includes(content.formData.custId))
    .map(({ uniqueId: limitId, content }) => {
      const holder = store.find('limit_credit_info', limitId)?.content.formData.applyId;
      return {
        custId: content.formData.custId,
        limitId,
        limitCode: content.formData.limitCode,
        totalLimitAmount: content.formData.totalLimitAmount,
        approvalStatus: runningFlowsOf(store, holder).length ? '1' : '0',
        isCurrFlow: holder === applyId ? '1' : '0',
      };
    });
};
