/** The kinds of factoring (`businessType`), which mean the same in limits, drawdowns, agreements and prices. */
import { percentOf, roundTo, subtractAmounts } from '@/core/money';

export const FACTORING = {
  /** On the debtor's own agreement, without a seller. */
  own: '0',
  /** What a third party sells again and again, here with recourse to it. */
  revolving: '1',
  /** What a third party sells once, here without recourse. */
  single: '2',
} as const;

/** "CR": whoever sells stands in for the receivables, "NCR": nobody does. On a debtor's own agreement operations choose. */
export const RECOURSE: Readonly<Record<string, string>> = { [FACTORING.revolving]: 'CR', [FACTORING.single]: 'NCR' };

/** What is paid for receivables: their discount is held back. */
export const lessDiscount = (amount: unknown, discount: unknown): number =>
  roundTo(subtractAmounts(amount, percentOf(amount, discount || 0)));
