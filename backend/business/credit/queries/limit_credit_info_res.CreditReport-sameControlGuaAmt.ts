/*
 * Goes from a limit to its customer and that customer's controller, then sums the limits of
 * customers under the same controller which this customer guarantees.
 */
import type { StoredQuery } from '@backend/server/contract';
import { sumOf } from '@/core/money';

interface Guarantee {
  guarantorId?: string;
  guarantorType?: string;
  guaranteeType?: string;
  relation?: string;
}

const OTHER = '其他';

/** What the customer of a limit guarantees for others that the same person controls. */
export const query: StoredQuery = ({ uniqueId }, { store }) => {
  const custId = store.find('limit_credit_info', String(uniqueId))?.content.formData.custId;
  const controllerOf = (id: unknown) =>
    store.find('customer_basic_info_res', String(id))?.content.formData.realControlPersonId;
  const controller = controllerOf(custId);
  const isMeant = ({ guarantorId, guarantorType, guaranteeType, relation }: Guarantee) =>
    guarantorId === custId && guarantorType === 'BP' && String(guaranteeType) === '1' && relation === OTHER;
  const limits = store.all('limit_credit_info_res').filter(({ content: { formData } }) => {
    const guarantees = (formData.guarantees ?? []) as Guarantee[];
    // Without the check on controller, two customers who both have none would count as controlled
    // alike, undefined being equal to undefined. A limit with two matching guarantees still counts
    // once, with its whole amount.
    return Boolean(controller) && guarantees.some(isMeant) && controllerOf(formData.custId) === controller;
  });
  return [{ totalAmount: sumOf(limits, ({ content }) => content.formData.totalLimitAmount) }];
};
