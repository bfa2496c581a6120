import type { Store } from '@backend/server/contract';
import { roundTo, sumOf } from '@/core/money';
import type { LimitCondition } from '@/home/panels/table';
import { isValid, leftOf } from './validity';

/** How much of a customer's limits is left: of those in force, or of all. Without a limit there is no share of it. */
export function limitConditionOf(store: Store, custId: unknown, isInForce: boolean, now: Date): LimitCondition {
  const limits = store
    .all('limit_credit_info_res')
    .filter((limit) => limit.content.formData.custId === custId && (!isInForce || isValid(limit, now)))
    .map(({ content }) => content.formData);
  const total = sumOf(limits, 'totalLimitAmount');
  const left = sumOf(limits, (limit) => leftOf(limit, now));
  return { totalavaliableAmount: left, ...(total > 0 && { avaliableAmountRatio: roundTo(left / total, 4) }) };
}
