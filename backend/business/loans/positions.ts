/** How a loan stands on a day: what is left of it, what is late, and the interest that has run since the last rent. */
import { collectedOf, receivableOf, waivedOf } from '@backend/business/receipts/receivables';
import { daysBetween } from '@backend/business/schedules/periods';
import { LOANS } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { oncePerDocument } from '@backend/store/finding';
import { releasedOf } from '@backend/store/versions';
import type { Debt, Receivable } from '@/business/receipts/receivables';
import { overdueAndDaysMapping } from '@/business/schedules/overdue';
import { isRent } from '@/business/schedules/records';
import { compareAmounts, multiply, readAmount, roundTo, subtractAmounts, sumOf } from '@/core/money';

export interface Position {
  remainingPrincipal: number;
  overdueAmount: number;
  overdueDays: number;
  /** A code of the parameter type "overdueRange". */
  overdueRange: string;
  accruedInterest: number;
  endDate: string;
}

/** The loans that were paid out by then and aren't repaid yet. */
export const positionsOn = (store: Store, date: string): { loan: Stored; position: Position }[] =>
  store
    .all(releasedOf(LOANS))
    .filter(({ content }) => String(content.formData.actualLoanDate ?? '9') <= date)
    .map((loan) => ({ loan, position: positionOf(store, loan, date) }))
    .filter(({ position }) => position.remainingPrincipal > 0 || position.overdueAmount > 0);

export const positionOf = (store: Store, loan: Stored, date: string): Position =>
  standingOf(loan, receivableOf(store, loan.id), date);

export const standingOf = oncePerDocument(
  (loan: Stored, receivable: Receivable | undefined, date: string): Position => {
    const { debt = [], awaitsPayout } = receivable?.content ?? {};
    const debts = debt.filter(isRent);
    /** Money that came in later counts from then on. */
    const openOf = ({ planCollectAmount, collectItemInfo }: Debt) => {
      const collected = collectItemInfo.filter(({ thisCollectDate = '' }) => thisCollectDate <= date);
      return subtractAmounts(planCollectAmount, collectedOf(collected), waivedOf(collected));
    };
    const open = debts.filter((debt) => compareAmounts(openOf(debt), 0) > 0);
    const due = awaitsPayout ? [] : open.filter(({ planCollectDate }) => planCollectDate <= date);
    const [first] = due;
    const overdueDays = first ? daysBetween(first.planCollectDate, date) : 0;
    const overdueAmount = sumOf(due, openOf);
    const next = debts.find(({ planCollectDate }) => planCollectDate > date);
    const before =
      next && (debts[debts.indexOf(next) - 1]?.planCollectDate ?? String(loan.content.formData.actualLoanDate));
    return {
      // Money pays the interest of a rent first.
      remainingPrincipal: sumOf(open, (one) => Math.min(readAmount(one.principal), openOf(one))),
      overdueAmount,
      overdueDays,
      overdueRange: overdueAndDaysMapping(overdueDays, first?.planCollectDate, date, overdueAmount),
      accruedInterest: next && before && before < date ? accrued(next, before, date) : 0,
      endDate: debts.at(-1)?.planCollectDate ?? '',
    };
  },
);

const accrued = ({ interest = 0, planCollectDate }: Debt, from: string, date: string): number =>
  roundTo(multiply(interest, daysBetween(from, date)) / daysBetween(from, planCollectDate));

/** What was promised on a contract and isn’t paid out yet. */
export function unfundedOf(store: Store, contractId: unknown, paidOut: readonly Stored[] = []): number {
  const contract = store.find('contract_main_info_res', String(contractId))?.content.formData ?? {};
  const promised = readAmount(contract.applicationAmount || contract.principal || 0);
  return Math.max(
    0,
    subtractAmounts(
      promised,
      sumOf(paidOut, ({ content }) => content.formData.loanAmount),
    ),
  );
}
