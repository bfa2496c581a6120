/** What a customer applies for once. */
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { isHeldByAnother } from '@/engine/rules/holding';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';

/**
 * Refuses a second application with the same three values: the check asks the stored applications
 * through `isHeldByAnother` and gives the rule's own message when one is found.
 */
export const validators: Rules['validators'] = {
  /** One credit application for each customer, trade structure and currency. */
  async creditType(call, services) {
    // The customer comes from `refData`, the other two values from the root form. Until all three
    // are there nothing is queried, so the rule passes on a half-filled form.
    const { rule, rootFormData, refData } = call;
    const { tradeStructure, creditCurrency } = rootFormData;
    const isAsked = rule.field === 'tradeStructure' || rule.field === 'creditCurrency';
    const custId = (refData?.custBasicInfo as FormValues | undefined)?.uniqueId;
    if (!isAsked || !custId || !tradeStructure || !creditCurrency) return undefined;
    const place = { serviceName: 'customer', collectionName: 'credit_application_info' };
    const isTaken = await isHeldByAnother(call, services, place, { custId, tradeStructure, creditCurrency });
    return isTaken && trStr(rule.message);
  },
};

/**
 * Keyed like `validators`, with the Chinese title before the English one.
 */
export const titles: RuleTitles = {
  validators: {
    creditType: ['授信申请未重复', 'One credit application of a kind'],
  },
};
