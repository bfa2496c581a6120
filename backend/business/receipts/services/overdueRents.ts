/** What a contract's late rents cost on a day, and what was paid of that. */
import { value } from '@backend/server/calls';
import type { Routes, Store } from '@backend/server/contract';
import { need } from '@backend/store/versions';
import dayjs from 'dayjs';
import { partition } from 'lodash-es';
import { AMOUNT_TYPE, type Debt } from '@/business/receipts/receivables';
import { allocateOverdueInterest } from '@/business/schedules/overdue';
import { isRent } from '@/business/schedules/records';
import { compareAmounts, readAmount, subtractAmounts, sumOf } from '@/core/money';
import { allLoansOf } from '../contractDebts';
import { receivableOf } from '../receivables';

export const callers = 'staff';

/** A day, where the contract says nothing else. */
const RATE = 0.0005;

export const routes: Routes = {
  'GET /api/rent/overdue/overdueCalculate': (call) =>
    lateRents(call.store, value(call, 'contractId'), value(call, 'planOverdueDate')),
  /** The sums of today, of a contract or of one of its loans. */
  'GET /api/contract/packageOverdueInfo': (call) => {
    const today = dayjs(call.now()).format('YYYY-MM-DD');
    const late = lateRents(call.store, value(call, 'id'), today, call.query.get('ldrId') || undefined);
    return {
      overdueRent: sumOf(late, 'overduePayment'),
      overdueInterest: sumOf(late, 'upaidOverdueInterest'),
      overdueDays: Math.max(0, ...late.map(({ overdueDays }) => overdueDays)),
    };
  },
};

export function lateRents(store: Store, contractId: string, date: string, loanId?: string) {
  const debts = allLoansOf(store, contractId)
    .filter(({ id }) => !loanId || id === loanId)
    .flatMap(({ id }) => receivableOf(store, id)?.content.debt ?? []);
  const late = debts.filter(
    (debt) => isRent(debt) && debt.planCollectDate < date && compareAmounts(openOf(debt), 0) > 0,
  );
  return chargesOn(store, contractId, late, date);
}

/** What some rents of a contract cost since they weren't paid on their day; those that are paid by now, too. */
export function chargesOn(store: Store, contractId: string, rents: readonly Debt[], date: string) {
  const { overdueRate, graceDays } = need(store.find('contract_main_info', contractId)).content.formData;
  const terms = { date, rate: readAmount(overdueRate || RATE), graceDays: readAmount(graceDays || 0) };
  return rents.flatMap((debt, rowIndex) => {
    const { id, term, planCollectDate: dueDate, planCollectAmount, collectItemInfo } = debt;
    const [charges, collected] = partition(
      collectItemInfo.filter(({ reverseState }) => reverseState !== '1'),
      ({ amountType }) => amountType === AMOUNT_TYPE.lateCharge,
    );
    const row = { id, term, planCollectDate: dueDate, planCollectAmount };
    const collections = [...collected, { overduePayment: openOf(debt) }];
    return allocateOverdueInterest({ row, rowIndex, dueDate, collections, receipts: charges }, terms);
  });
}

const openOf = ({ planCollectAmount, collectedAmount }: Debt) => subtractAmounts(planCollectAmount, collectedAmount);
