/** What a customer paid too much, on its way into the terms that are due next. */
import { readAmount, roundTo } from '@/core/money';

export interface CarriedTerm {
  itemId: string;
  term: number;
  planPayDate: string;
  amountType: string;
  planCollectAmount: number;
  onAccountAmount?: number;
}

/** No term takes more than is due. */
export const carryOver = (rows: readonly CarriedTerm[], itemId: string, amount: unknown): CarriedTerm[] =>
  rows.map((row) => {
    if (row.itemId !== itemId) return row;
    const carried = roundTo(readAmount(amount || 0)) || 0;
    return { ...row, onAccountAmount: Math.min(Math.max(carried, 0), row.planCollectAmount) };
  });
