/** Reads pricing labels. */
import { type CustomerId, releasedParty } from '@/business/customers';
import { strict, whereForm } from '@/core/documents';
import { IN_FORCE, LABEL } from './records';
import { labelFor, type Standard, standardOf } from './standards';

/** The standard price for a customer: of several labels the last one. */
export async function readStandard(custId: CustomerId = ''): Promise<Standard> {
  const customer = custId && (await releasedParty('BP', custId));
  if (!customer) return standardOf();
  const found = await strict.getDocumentsByCondition({
    payLoad: { ...LABEL, searchFactors: whereForm({ ...labelFor(customer), state: IN_FORCE }) },
  });
  return standardOf(found.at(-1)?.content.formData);
}
