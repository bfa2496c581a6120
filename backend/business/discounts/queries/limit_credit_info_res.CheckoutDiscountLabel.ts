import type { StoredQuery } from '@backend/server/contract';

/** The limits of an application, which aren't in force yet while it runs. */
export const query: StoredQuery = ({ applyId }, { store }) =>
  store
    .all('limit_credit_info')
    .filter(({ content }) => Boolean(applyId) && content.formData.applyId === applyId)
    .map(({ id, content: { formData } }) => ({
      custId: formData.custId,
      limitId: id,
      startDate: formData.reportApproveDate ?? formData.applyDate,
    }));
