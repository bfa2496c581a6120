/** What the terms of a statement come to. */

import { groupBy } from 'lodash-es';
import type { Term } from '@/business/receipts';
import { addAmounts, sumOf } from '@/core/money';

const ADDED = [
  ...(['planCollectAmount', 'collectedAmount', 'openAmount'] as const),
  ...(['overdueInterest', 'collectedOverdueInterest', 'openOverdueInterest'] as const),
];

export function sumsOf(terms: readonly Term[]) {
  const late = terms.filter(({ overdueDays }) => overdueDays > 0);
  const added = Object.fromEntries(ADDED.map((field) => [field, sumOf(terms, field)])) as Record<
    (typeof ADDED)[number],
    number
  >;
  return {
    ...added,
    lateAmount: sumOf(late, 'openAmount'),
    overdueDays: Math.max(0, ...late.map(({ overdueDays }) => overdueDays)),
    // Rents that aren't due yet belong to no demand.
    owedNow: addAmounts(sumOf(late, 'openAmount'), added.openOverdueInterest),
  };
}

/** A row for each loan, in the order of the terms. */
export const sumsByLoan = (terms: readonly Term[]) =>
  Object.entries(groupBy(terms, 'loanId')).map(([id, ofLoan]) => {
    const { contractCode, loanNum } = ofLoan[0] as Term;
    return { id, uniqueId: id, contractCode, loanNum, ...sumsOf(ofLoan) };
  });
