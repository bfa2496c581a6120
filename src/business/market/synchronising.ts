/** A plan becomes the record of a talk, once. */

import { businessDate } from '@/core/clock';
import { type BusinessDocument, type FormValues, strict, whereForm } from '@/core/documents';
import { resetInnerListId } from '@/core/ids';
import { signedInUser } from '@/core/user';
import { fieldsOf, storedQuery } from '@/engine/rules/otherDocuments';
import { generateWithTemplate } from '@/forms/numbering';
import { LOG, type MarketPlan, OPPORTUNITY, type Opportunity, PLAN, type PlanDocument } from './records';

interface KnownCustomer {
  custId: string;
  BPNo?: string;
}
export type Known =
  { type: 'BP'; result: KnownCustomer } | { type: 'Opportunity'; result: Opportunity; opportunityId: string } | false;

/**
 * Finds whom a name stands for: a customer, an opportunity, or nobody. Several can have one name; then it is the one that was
 * picked, if anybody was.
 */
export async function getCustomerInfo(custName: string, picked?: string): Promise<Known> {
  const isMeant = (id: string) => !picked || id === picked;
  const released = { serviceName: 'customer', collectionName: 'customer_basic_info_res' };
  const customers = await strict.getDocumentsBySqlCodeAndNotPage<KnownCustomer>(
    storedQuery(released, 'market_sync_visit', { custName }),
  );
  const result = customers.find(({ custId }) => isMeant(custId));
  if (result) return { type: 'BP', result };
  const searchFactors = whereForm({ BPName: custName });
  const opportunities = await strict.getDocumentsByCondition({ payLoad: { ...OPPORTUNITY, searchFactors } });
  const opportunity = opportunities.find(({ uniqueId }) => isMeant(uniqueId));
  if (!opportunity) return false;
  return { type: 'Opportunity', result: opportunity.content.formData, opportunityId: opportunity.uniqueId };
}

/** Files a planned visit among the talks that took place. */
export const syncToVisit = (formData: FormValues): Promise<BusinessDocument> =>
  strict.createDocument({
    schema: { uniqueCode: 'marketPlan', content: LOG },
    serviceName: LOG.serviceName,
    content: { formData },
  });

/** The two fields that say so, and nothing of what somebody is changing in the plan. */
const updateSyncFlag = (planId: string) =>
  strict.updateFields(fieldsOf(PLAN, planId, { syncFlag: true, syncDate: businessDate() }));

/**
 * Answers what the plan has become; nothing where it had already, or where nobody knows whom it is about. Each try looks for
 * the record that an interrupted one may have left.
 */
export async function synchronise(planId: string): Promise<Exclude<Known, false>['type'] | 'unknown' | undefined> {
  const document = await strict.getDocumentById<PlanDocument>({ ...PLAN, id: planId });
  const plan = document?.content.formData;
  if (!plan || plan.syncFlag) return undefined;
  const known = await getCustomerInfo(plan.custName, plan.customerId);
  if (!known) return 'unknown';
  const [filed] = await strict.getDocuments({ ...LOG, condition: { planId } });
  if (!filed) await syncToVisit({ ...(await recordOf(plan, known)), planId });
  await updateSyncFlag(planId);
  return known.type;
}

/** Codes are stored as texts and as numbers. */
const isCall = ({ way }: MarketPlan) => String(way) === '0';

async function recordOf(plan: MarketPlan, known: Exclude<Known, false>): Promise<FormValues> {
  const { date, way, contacts, contactInfo, timeRange, followUp = '' } = plan;
  const { id: user, organizations = [] } = signedInUser().currentUser ?? {};
  const common = {
    dataResource: '0',
    visitMethod: way,
    visitRecordNo: await numberOf(plan),
    visitDate: date,
    custName: plan.custName,
    visitor: contacts,
    mobilePhone: contactInfo,
    sell: user,
    ...(!isCall(plan) && { salesManager: user }),
    telephoneRecord: plan.plan,
    sceneVisitLog: plan.plan,
    followNotice: followUp,
    entourageList: resetInnerListId([{ followPeople: user, dept: organizations[0]?.organizationName }]),
    ...(contacts && { visitorList: resetInnerListId([{ visitor: contacts, visitorLink: contactInfo }]) }),
  };
  return known.type === 'BP'
    ? {
        ...common,
        customerId: known.result.custId,
        exchangeDate: date,
        timeRange,
        ...(isCall(plan) && { subsequentMatters: followUp }),
      }
    : {
        ...common,
        customerId: known.opportunityId,
        classification: '0',
        currentDate: businessDate(),
        contactjob: '',
        advanceOpinions: '',
      };
}

/** Calls and visits share one counter. */
async function numberOf(plan: MarketPlan): Promise<string> {
  const { formData } = await generateWithTemplate({
    data: { formData: {} },
    params: {
      fieldName: 'visitRecordNo',
      url: '/api/param/serialNumber?moduleCode=visitRecordNo&pattern=000',
      template: `'${isCall(plan) ? 'T' : 'V'}'+day+serial`,
    },
    state: { currentFormData: { ...plan } },
  });
  return String(formData.visitRecordNo);
}
