import { addAmounts, multiply, percentOf, readAmount } from '@/core/money';

/** By the code of its kind, what a float adds to a rate: a share of the rate, points, or basis points. */
const FLOATS: Readonly<Record<string, (rate: unknown, float: unknown) => number>> = {
  0: percentOf,
  1: (_, float) => readAmount(float),
  2: (_, float) => multiply(float, 0.01),
};

/** A rate in percent with its float, not rounded; NaN where one of them is missing, or the kind unknown. */
export const rateWithFloat = (rate: unknown, kind: unknown, float: unknown): number =>
  addAmounts(readAmount(rate), FLOATS[String(kind)]?.(rate, float) ?? Number.NaN);
