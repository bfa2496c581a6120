/** A new rating goes into the customer's record and has consequences in collection. */
import { stepsToChange, updateCollection, updateProhibitedRelationship } from '@/business/customers';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';

/**
 * Nothing is written to the customer at this point. The function reads the customer, works out the
 * consequences and queues them through afterSave: first the changes to the customer, then the
 * notice, then the collection record.
 */
export const beforeSave: Rules['beforeSave'] = {
  async ratingResult({ data, params, state, afterSave }, { strict }) {
    const { ratingResult, ratingMethod, ratingDate } = state.currentFormData;
    // A record without a customer or a rating has no consequences, but that is no reason to stop
    // the save. The same goes for a customer who is not found.
    if (isEmptyValue(data.customerId) || isEmptyValue(ratingResult)) return true;
    const place = params as { serviceName: string; collectionName: string };
    const customer = await strict.getDocumentById({ ...place, id: String(data.customerId) });
    if (!customer) return true;

    const rating = String(ratingResult);
    const { stop, tell } = updateProhibitedRelationship(customer.uniqueId, customer.content.formData, rating);
    // The values in stop come last, so they win over the rating fields if a name occurs in both.
    const values = { interiorRating: ratingResult, ratingMethod, ratingDate, ...stop };
    for (const step of stepsToChange(place, customer.uniqueId, values)) afterSave(step);
    afterSave({ name: trStr('中止关系通知', 'the notice that the relationship ends'), write: tell });
    afterSave({
      name: trStr('催收信息', 'the collection record'),
      // Gets the rating as text, as updateProhibitedRelationship does, while the customer's record
      // keeps the value as it was entered.
      write: (how) => updateCollection(customer.uniqueId, rating, how),
    });
    return true;
  },
};

export const settings: RuleSettings = {
  beforeSave: {
    ratingResult: {
      'params.serviceName': { kind: 'service', label: ['客户模块', 'Service of the customers'] },
      'params.collectionName': { kind: 'collection', label: ['客户集合', 'Collection of the customers'] },
    },
  },
};

export const titles: RuleTitles = {
  beforeSave: {
    ratingResult: ['评级写入客户并更新催收', 'Rating goes to the customer and collection'],
  },
};
