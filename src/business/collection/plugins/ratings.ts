/** A new rating goes into the customer's record and has consequences in collection. */
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { fieldsOf } from '@/engine/rules/otherDocuments';
import type { RuleSettings, Rules } from '@/engine/rules/pluginContract';
import { updateCollection } from '../caseRecord';

/** With these a customer is no party for new business. */
const PROHIBITING = ['21', '22'];

export const beforeSave: Rules['beforeSave'] = {
  async ratingResult({ data, params, state, afterSave }, { strict }) {
    const { ratingResult, ratingMethod, ratingDate } = state.currentFormData;
    if (isEmptyValue(data.customerId) || isEmptyValue(ratingResult)) return true;
    const place = params as { serviceName: string; collectionName: string };
    const customer = await strict.getDocumentById({ ...place, id: String(data.customerId) });
    if (!customer) return true;

    const rating = String(ratingResult);
    const values = { interiorRating: ratingResult, ratingMethod, ratingDate };
    const prohibited = { prohibitedRelationship: '1' };
    afterSave({
      name: trStr('客户评级', "the customer's rating"),
      write: (how) => strict.updateFields(fieldsOf(place, customer.uniqueId, values), how),
    });
    if (PROHIBITING.includes(rating)) {
      afterSave({
        name: trStr('禁止交易标志', 'the mark that prohibits business'),
        async write(how) {
          // Processes read the released record, and ask whether a customer may take part.
          const released = { ...place, collectionName: `${place.collectionName}_res` };
          await strict.updateFields(fieldsOf(released, customer.uniqueId, prohibited), how);
          await strict.updateFields(fieldsOf(place, customer.uniqueId, prohibited), how);
        },
      });
    }
    afterSave({
      name: trStr('催收信息', 'the collection record'),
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
