/** A project goes by the application that granted its limits. */
import { trStr } from '@/core/utilsI18n';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';

const LIMITS = { serviceName: 'credit', collectionName: 'limit_credit_info' } as const;

export const beforeSave: Rules['beforeSave'] = {
  async projectLimits({ state, fill }, { strict, message }) {
    const { limitId, custId } = state.currentFormData;
    const ids = Array.isArray(limitId) ? limitId.map(String) : [];
    // Promise.all keeps the order of the ids, so the first limit below is the one chosen first.
    const limits = await Promise.all(ids.map((id) => strict.getDocumentByUniqueId({ ...LIMITS, id })));
    const isForeign = limits.some((limit) => {
      const { custId: own, shareCustomers = [] } = limit?.content.formData ?? {};
      // A limit fits its own customer and those it is shared with: one of cust1 that is shared
      // with cust2 passes for both, but not for cust3. One that isn't found is foreign to any
      // named customer.
      return own !== custId && !shareCustomers.some((one) => one.custId === custId);
    });
    if (isForeign) {
      message.error(trStr('所选额度不属于该客户', 'The customer has no part in the chosen limit'));
      return false;
    }
    // Without limits nothing is foreign, and null replaces an earlier application.
    fill({ applyId: limits[0]?.content.formData.applyId ?? null });
    return true;
  },
};

export const titles: RuleTitles = {
  beforeSave: { projectLimits: ['按所选额度确定授信申请', 'Application of the chosen limits'] },
};
