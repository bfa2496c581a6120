/*
 * Adds up the released credit limits and shows them in units of ten thousand.
 */
import type { StoredQuery } from '@backend/server/contract';
import { readAmount, roundTo, subtractAmounts, sumOf } from '@/core/money';

/** How much of what the firm grants its customers is in use. */
export const query: StoredQuery = (_, { store }) => {
  const limits = store.all('limit_credit_info_res').map(({ content }) => content.formData);
  // Both sums are rounded before the rest is derived, so the available amount agrees with the two
  // figures shown.
  const [total = 0, used = 0] = (['totalLimitAmount', 'usedAmount'] as const).map((field) =>
    roundTo(sumOf(limits, field) / 10_000),
  );
  // Without limits the rate is 0 instead of a division by zero; 200 used of 800 gives 25.
  return [
    { description: '授信总额（万元）', value: total },
    { description: '已用额度（万元）', value: used },
    { description: '可用额度（万元）', value: subtractAmounts(total, used) },
    { description: '额度使用率（%）', value: total ? roundTo((readAmount(used) / total) * 100) : 0 },
  ];
};
