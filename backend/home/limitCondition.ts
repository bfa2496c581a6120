import type { Store } from '@backend/server/contract';
import { roundTo, sumOf } from '@/core/money';
import type { LimitCondition } from '@/home/panels/table';

const VALID = '1';

/** How much of a customer's limits is left: of those in force, or of all. Without a limit there is no share of it. */
export function limitConditionOf(store: Store, custId: unknown, isInForce: boolean): LimitCondition {
  const limits = store
    .all('limit_credit_info_res')
    .map(({ content }) => content.formData)
    .filter((limit) => limit.custId === custId && (!isInForce || limit.limitStatus === VALID));
  const total = sumOf(limits, 'totalLimitAmount');
  const left = sumOf(limits, 'availableAmount');
  return { totalavaliableAmount: left, ...(total > 0 && { avaliableAmountRatio: roundTo(left / total, 4) }) };
}
