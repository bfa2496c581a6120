/** With which terms a drawdown begins: those of the price by which it goes, or else of its limit. */
import type { Store, Stored } from '@backend/server/contract';
import { historyOf, releasedOf } from '@backend/store/versions';
import { pick } from 'lodash-es';
import { ALGORITHM, FREQUENCY, type ScheduleTerms } from '@/business/schedules/terms';

const QUOTATIONS = 'quotation_collection';

const TERMS = [
  ...(['annualInterestRate', 'algTemplate', 'rentalFrequency', 'leasePeriod', 'gracePeriod', 'payTag'] as const),
  ...(['chargeInterestType', 'yearCountDays', 'repaymentDate'] as const),
] satisfies (keyof ScheduleTerms)[];

/** What is settled by the price, and then by operations: whoever applies for a drawdown leaves it as it is. */
export const SETTLED = [
  ...TERMS,
  ...(['rateSubsection', 'algorithmItemInfo', 'agreedRepayMent', 'tolerance', 'commonRatio'] as const),
  ...(['purchasePrice', 'preRentPeriod', 'onHireStartDate'] as const),
  'pricedFrom',
] satisfies (keyof ScheduleTerms | 'pricedFrom')[];

/** What was agreed row by row is for the whole limit, and fits none of its drawdowns. */
const AGREED: readonly unknown[] = [
  ALGORITHM.agreed,
  ALGORITHM.imported,
  ALGORITHM.agreedRents,
  ALGORITHM.agreedRentsInAdvance,
];
const QUARTERLY = '3';

export function termsOfDrawdown(store: Store, { limitId, PricingLabel }: Record<string, unknown>): ScheduleTerms {
  const terms: ScheduleTerms = pick(quotationOf(store, limitId)?.content.formData, TERMS);
  const priceIn = (collection: string) => store.find(collection, String(PricingLabel ?? ''))?.content.formData;
  // Each kind has its own name for the rate: what stands under the other one was never decided on.
  const rate =
    priceIn('allocation_price_Tab')?.annualinterestrate ??
    priceIn(releasedOf('pricing_special_apply'))?.annualInterestRate;
  return {
    ...terms,
    ...(AGREED.includes(terms.algTemplate) && { algTemplate: ALGORITHM.principalAtEnd }),
    ...(terms.rentalFrequency === FREQUENCY.agreedDays && { rentalFrequency: QUARTERLY }),
    ...(rate !== undefined && { annualInterestRate: Number(rate) }),
  };
}

/** The quotation with which the limit was approved, as it stood then. */
function quotationOf(store: Store, limitId: unknown): Stored | undefined {
  const limit = store.find(releasedOf('limit_credit_info'), String(limitId ?? ''))?.content.formData;
  return (
    store.find(historyOf(QUOTATIONS), String(limit?.pricingUniqueCommitId ?? '')) ??
    store.find(releasedOf(QUOTATIONS), String(limit?.pricingUniqueId ?? ''))
  );
}
