import { readAmount, subtractAmounts } from '@/core/money';

export interface RateChange {
  /** By how much the rate lies above the one before it. */
  amplitude?: number;
  /** The same as a part of the rate before it. */
  adjustmentRatio?: number;
}

/** How a rate stands to the one before it: nothing where there is none, or it was 0. `whole` is 100 for a percentage. */
export function changeSince(before: unknown, rate: unknown, whole = 1): RateChange {
  const [from, to] = [readAmount(before), readAmount(rate)];
  if (!from || Number.isNaN(to)) return {};
  const amplitude = subtractAmounts(to, from);
  return { amplitude, adjustmentRatio: (amplitude / from) * whole };
}
