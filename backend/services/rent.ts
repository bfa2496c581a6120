/** Makes quotations and repayment plans. */
import { unprocessable, value } from '../calls';
import type { Routes } from '../contract';
import { save } from '../versions';

export const callers = 'staff';

const OF_LIMITS = 'limit_quotation_collection';

export const routes: Routes = {
  /** The quotation of one version of a limit; another choice for the same version takes its place. */
  'GET /api/rent/createQuotationBylimitId/:quotationId': (call) => {
    const { store, user, params } = call;
    const limitUniqueId = value(call, 'id');
    const limitCommitId = value(call, 'commitId');
    const chosen = store.find('quotation_collection', params.quotationId ?? '');
    if (!chosen) throw unprocessable('报价不存在 / There is no such quotation');
    const before = store
      .all(OF_LIMITS)
      .find(
        ({ content: { formData } }) =>
          formData.limitUniqueId === limitUniqueId && formData.limitCommitId === limitCommitId,
      );
    const formData = { ...chosen.content.formData, pricingUniqueId: chosen.uniqueId, limitUniqueId, limitCommitId };
    return save(store, OF_LIMITS, { id: before?.id, content: { ...chosen.content, formData } }, user.id);
  },
};
