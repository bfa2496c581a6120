/** What becomes of customers and opportunities when a visit or a project about them is stored. */
import dayjs, { type DateLike } from '@/core/dayjs';
import type { BusinessDocument, FormValues } from '@/core/documents';
import type { Step } from '@/core/steps';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { fieldsOf, storedQuery } from '@/engine/rules/otherDocuments';
import { isOwnDocument } from '@/engine/rules/ownDocument';
import type { PluginServices, RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { stepsToChange } from '../changing';

const VISITS = { serviceName: 'archive', collectionName: 'site_visits_record' };
const OPPORTUNITIES = { serviceName: 'archive', collectionName: 'Opportunity_Info' };

const dayOf = (date: unknown) => (isEmptyValue(date) ? '' : dayjs(date as DateLike).format('YYYY-MM-DD'));

export const beforeSave: Rules['beforeSave'] = {
  /** The state of a customer is what the latest visit has recommended. */
  async updataInformation({ data, params, props, state, afterSave }, { strict }) {
    const { customerId } = data;
    if (isEmptyValue(customerId)) return true;
    const place = params as { serviceName: string; collectionName: string };
    const customer = await strict.getDocumentById({ ...place, id: String(customerId) });
    if (!customer) return true;
    const stored = await strict.getDocumentsBySqlCodeAndNotPage(
      storedQuery(VISITS, 'updataInformation', { customerId }),
    );
    const others = stored.filter((visit) => !isOwnDocument(visit, { props, state })).map(contentOf);
    // Of several visits on one day this one counts, and then the first.
    const latest = [data, ...others].reduce((one, other) =>
      dayOf(other.visitDate) > dayOf(one.visitDate) ? other : one,
    );
    const values = { BPState: latest.advanceOpinions ?? null };
    const change =
      place.collectionName === OPPORTUNITIES.collectionName
        ? [stepToMark(strict, customer.uniqueId, values)]
        : stepsToChange(place, customer.uniqueId, values);
    for (const step of change) afterSave(step);
    return true;
  },
};

/** A stored query may answer with documents or with plain rows. */
const contentOf = (row: Partial<BusinessDocument>): FormValues => row.content?.formData ?? { ...row };

export const beforeCreate: Rules['beforeCreate'] = {
  /** An opportunity that has led to something is marked. */
  updateOpportunity({ data, state, afterSave }, { strict }) {
    const { opportunityId } = state.currentFormData;
    if (!isEmptyValue(opportunityId)) {
      afterSave?.(stepToMark(strict, String(opportunityId), { isBP: '1' }));
    }
    return data;
  },
};

/** Opportunities are never released: there is only the one record to change. */
const stepToMark = (strict: PluginServices['strict'], id: string, values: FormValues): Step => ({
  name: trStr('商机', 'the opportunity'),
  async write(how) {
    const opportunity = await strict.getDocumentById({ ...OPPORTUNITIES, id });
    if (opportunity) await strict.updateFields(fieldsOf(OPPORTUNITIES, opportunity.uniqueId, values), how);
  },
});

export const settings: RuleSettings = {
  beforeSave: {
    updataInformation: {
      'params.serviceName': { kind: 'service', label: ['客户模块', 'Service of the customers'] },
      'params.collectionName': { kind: 'collection', label: ['客户集合', 'Collection of the customers'] },
    },
  },
};

export const titles: RuleTitles = {
  beforeSave: {
    updataInformation: ['按拜访更新客户状态', 'Customer state follows the visit'],
  },
  beforeCreate: {
    updateOpportunity: ['标记已转化的商机', 'Marks the opportunity behind it'],
  },
};
