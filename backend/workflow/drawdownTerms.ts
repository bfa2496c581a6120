/** With which terms a drawdown begins: those of the price by which it goes, or else of its limit. */
import { pick } from 'lodash-es';
import { ALGORITHM, FREQUENCY, type ScheduleTerms } from '@/business/pricing/terms';
import type { Store } from '../contract';
import { releasedOf } from '../versions';

const QUOTATIONS = 'quotation_collection';

export const TERMS = [
  ...(['annualInterestRate', 'algTemplate', 'rentalFrequency', 'leasePeriod', 'gracePeriod', 'payTag'] as const),
  ...(['chargeInterestType', 'yearCountDays', 'repaymentDate'] as const),
] satisfies (keyof ScheduleTerms)[];

/** What was agreed row by row is for the whole limit, and fits none of its drawdowns. */
const AGREED: readonly unknown[] = [
  ALGORITHM.agreed,
  ALGORITHM.imported,
  ALGORITHM.agreedRents,
  ALGORITHM.agreedRentsInAdvance,
];
const QUARTERLY = '3';

export function termsOfDrawdown(store: Store, { limitId, PricingLabel }: Record<string, unknown>): ScheduleTerms {
  const quotations = store.all(releasedOf(QUOTATIONS));
  const own = quotations.find(({ id }) => id === PricingLabel);
  const quoted = own ?? quotations.find(({ content }) => content.formData.limitId === limitId);
  const terms: ScheduleTerms = pick(quoted?.content.formData, TERMS);
  const label = ['allocation_price_Tab', releasedOf('pricing_special_apply')]
    .map((collection) => store.find(collection, String(PricingLabel ?? '')))
    .find(Boolean)?.content.formData;
  const rate = label?.annualInterestRate ?? label?.annualinterestrate;
  return {
    ...terms,
    ...(AGREED.includes(terms.algTemplate) && { algTemplate: ALGORITHM.principalAtEnd }),
    ...(terms.rentalFrequency === FREQUENCY.agreedDays && { rentalFrequency: QUARTERLY }),
    ...(rate !== undefined && { annualInterestRate: Number(rate) }),
  };
}
