/** Planned visits: whom they are about, and what becomes of them. */
import { type FormValues, strictInPlace as strict, whereForm } from '@/core/documents';
import { storedQuery } from '@/engine/rules/otherDocuments';

type Known =
  { type: 'BP'; result: FormValues } | { type: 'Opportunity'; result: FormValues; opportunityId: string } | false;

/** Finds whom a name stands for: a customer, an opportunity, or nobody yet. */
export async function getCustomerInfo(custName: string): Promise<Known> {
  const released = { serviceName: 'customer', collectionName: 'customer_basic_info_res' };
  const [customer] = await strict.getDocumentsBySqlCodeAndNotPage<FormValues>(
    storedQuery(released, 'market_sync_visit', { custName }),
  );
  if (customer) return { result: customer, type: 'BP' };
  const searchFactors = whereForm({ BPName: custName });
  const place = { serviceName: 'customer', collectionName: 'Opportunity_Info' };
  const [opportunity] = await strict.getDocumentsByCondition({ payLoad: { ...place, searchFactors } });
  if (!opportunity) return false;
  return { result: opportunity.content.formData, type: 'Opportunity', opportunityId: opportunity.uniqueId };
}

/** Files a planned visit among the visits that took place. */
export async function syncToVisit({ formData }: { id?: string; formData: FormValues }): Promise<void> {
  const schema = { uniqueCode: 'marketPlan', content: { collectionName: 'site_visits_record' } };
  await strict.createDocument({ schema, serviceName: 'archive', content: { formData } });
}
