/** What a payment under a factoring agreement costs, and how much of that is held back from it. */
import type { FormValues } from '@/core/documents/types';
import { addAmounts, compareAmounts, multiply, readAmount, roundTo, subtractAmounts, sumOf } from '@/core/money';
import { listIn } from '@/core/values';

export const FACTORING_FEE = '1';

const isHeld = ({ ifDeduct }: FormValues) => ifDeduct === '1';

export const heldBack = (charges: unknown, margins: unknown): number =>
  addAmounts(
    sumOf(listIn(charges).filter(isHeld), 'chargeAmount'),
    sumOf(listIn(margins).filter(isHeld), 'marginCollectAmount'),
  );

/** The factoring fee in a list of charges: the last row counts. */
export const feeIn = (charges: unknown): number =>
  readAmount(listIn(charges).findLast(({ chargeType }) => chargeType === FACTORING_FEE)?.chargeAmount || 0);

interface Drawn {
  /** The fee of the whole agreement, and what earlier payments bore of it. */
  fee: number;
  charged: number;
  /** What the agreement finances, and what was paid of that. */
  total: number;
  taken: number;
  amount: number;
}

/** Each payment bears its share of the fee, the last one what is left. Nothing: the agreement doesn't hold so much any more. */
export function withFee(charges: unknown, { fee, charged, total, taken, amount }: Drawn): FormValues[] | undefined {
  const rows = [...listIn(charges)];
  const others = compareAmounts(subtractAmounts(total, taken), amount);
  if (others < 0) return undefined;
  if (!fee) return rows;
  const share = others ? multiply(fee, roundTo(amount / total, 4)) : Math.max(subtractAmounts(fee, charged), 0);
  return rows.map((row) => (row.chargeType === FACTORING_FEE ? { ...row, chargeAmount: roundTo(share) } : row));
}
