/** What is still owed on a contract, over all that was paid out on it: rents, charges, and what late rents cost. */
import { LOANS } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { allBy, oncePerDocument } from '@backend/store/finding';
import { need, releasedOf } from '@backend/store/versions';
import dayjs from 'dayjs';
import { partition } from 'lodash-es';
import { AMOUNT_TYPE, type Debt, isMoney, openOf, paidPartsOf, type Receivable } from '@/business/receipts/receivables';
import { allocateOverdueInterest } from '@/business/schedules/overdue';
import { isRent } from '@/business/schedules/records';
import { addAmounts, compareAmounts, readAmount, subtractAmounts, sumOf } from '@/core/money';
import { isEmptyValue } from '@/core/values';
import { receivableOf } from './receivables';

const CONTRACTS = 'contract_main_info';

const byContract = allBy(({ content }) => content.formData.contractId);

/** The loans that were paid out. */
export const loansOf = (store: Pick<Store, 'all'>, contractId: string): readonly Stored[] =>
  byContract(store.all(releasedOf(LOANS)), contractId);

/** Those and the ones that are applied for. */
export const allLoansOf = (store: Pick<Store, 'all'>, contractId: string): readonly Stored[] =>
  byContract(store.all(LOANS), contractId);

const isOpen = (debt: Debt): boolean => compareAmounts(openOf(debt), 0) > 0;

const today = () => dayjs().format('YYYY-MM-DD');

/** Of one loan, where that is named. */
export const owedOn = (store: Store, contractId: string, loanId?: string): number =>
  addAmounts(
    sumOf(receivablesOn(store, contractId, loanId), (receivable) => openIn(receivable)),
    openCharges(store, contractId, today(), loanId),
  );

const receivablesOn = (store: Store, contractId: string, loanId?: string): Receivable[] =>
  loansOf(store, contractId)
    .filter(({ id }) => !loanId || id === loanId)
    .flatMap(({ id }) => receivableOf(store, id) ?? []);

const openIn = oncePerDocument(({ content }: Receivable) => sumOf(content.debt.filter(isOpen), openOf));

/** The rents of a loan that aren't paid in full, with what is left of each. */
export const openRentsOf = (receivable: Receivable | undefined) => (receivable ? openRentsIn(receivable) : []);

const openRentsIn = oncePerDocument((receivable: Receivable) =>
  receivable.content.debt
    .filter((debt) => isRent(debt) && isOpen(debt))
    .map((debt) => {
      const paid = paidPartsOf(debt.interest, subtractAmounts(debt.planCollectAmount, openOf(debt)));
      return {
        ...debt,
        openAmount: openOf(debt),
        principal: subtractAmounts(debt.principal, paid.principal),
        interest: subtractAmounts(debt.interest, paid.interest),
      };
    }),
);

/** What is open of the late charges on a day, today unless it says another; of one loan, where that is named. */
export const openCharges = (store: Store, contractId: string, date = today(), loanId?: string): number =>
  sumOf(lateRents(store, contractId, date, loanId), 'upaidOverdueInterest');

/** The rents that fell due before a day and on which something is open, be it only what their lateness cost. */
export function lateRents(store: Store, contractId: string, date: string, loanId?: string) {
  const receivables = receivablesOn(store, contractId, loanId).filter(({ content }) => !content.awaitsPayout);
  return receivables.length ? lateOn(contractOf(store, contractId), date, ...receivables) : [];
}

const lateOn = oncePerDocument((contract: Stored, date: string, ...receivables: readonly Receivable[]) => {
  const due = receivables.flatMap(({ content }) =>
    content.debt.filter((debt) => isRent(debt) && debt.planCollectDate < date),
  );
  const lines = chargesBy(contract, due, date);
  const open = new Set(
    lines.filter((line) => line.overduePayment > 0 || line.upaidOverdueInterest > 0).map(({ id }) => id),
  );
  return lines.filter(({ id }) => open.has(id));
});

const contractOf = (store: Store, contractId: string): Stored => need(store.find(releasedOf(CONTRACTS), contractId));

/** A day, where the contract says nothing else. One that agrees on 0 charges nothing. */
const RATE = 0.0005;

/** What some rents of a contract cost since they weren't paid on their day; those that are paid by now, too. */
export const chargesOn = (store: Store, contractId: string, rents: readonly Debt[], date: string) =>
  rents.length ? chargesBy(contractOf(store, contractId), rents, date) : [];

export function chargesBy({ content }: Stored, rents: readonly Debt[], date: string) {
  const { overdueRate, graceDays } = content.formData;
  const rate = isEmptyValue(overdueRate) ? RATE : readAmount(overdueRate);
  const terms = { date, rate, graceDays: readAmount(graceDays || 0) };
  return rents.flatMap((debt, rowIndex) => {
    const { id, term, planCollectDate: dueDate, planCollectAmount, collectItemInfo } = debt;
    const [charges, collected] = partition(
      // What was waived or written off has paid nothing, and costs nothing.
      collectItemInfo.filter((item) => isMoney(item) && item.reverseState !== '1'),
      ({ amountType }) => amountType === AMOUNT_TYPE.lateCharge,
    );
    const row = { id, term, planCollectDate: dueDate, planCollectAmount };
    const collections = isOpen(debt) ? [...collected, { overduePayment: openOf(debt) }] : collected;
    return allocateOverdueInterest({ row, rowIndex, dueDate, collections, receipts: charges }, terms);
  });
}

const byLimit = allBy(({ content }) => content.formData.limitId);

/** Guarantee, mortgage, pledge. */
const SECURITIES: readonly unknown[] = ['1', '2', '3'];

/** What a security stands in for now: all that was drawn on its limit, or else its main contract. */
export function securedBy(store: Store, { content: { formData } }: Stored): number {
  const { contractType, mainContractUniqueId, limitId } = formData;
  if (!SECURITIES.includes(contractType)) return 0;
  const drawn = limitId ? byLimit(store.all(releasedOf('contract_main_info')), limitId) : [];
  const contracts = limitId ? drawn.map(({ id }) => id) : [String(mainContractUniqueId)];
  return sumOf(contracts, (id) => owedOn(store, id));
}
