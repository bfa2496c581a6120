/**
 * What each term of a loan consists of, and what was paid of it. Nobody keeps these books by hand: they follow from what is
 * owed and what came in.
 */
import type { Store } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { type Debt, openOf, paidPartsOf, type Receivable } from '@/business/receipts/receivables';
import { isRent } from '@/business/schedules/records';
import { getDateDiff } from '@/core/dateUtil';
import { addAmounts, subtractAmounts, sumOf } from '@/core/money';
import { chargesOn } from './contractDebts';
import { loanOf } from './dues';
import { isWaivedCharge } from './items';

/** Of a loan. */
const LOAN_STATE = { running: '1', /** Nothing is owed on it, late charges included. */ settled: '2' } as const;

export const bookkeepingIn = (store: Store, today: string) =>
  (store.all('account_receivable') as readonly unknown[] as readonly Receivable[]).flatMap((receivable) =>
    bookkeepingOn(store, receivable, today),
  );

export function bookkeepingOn(store: Store, receivable: Receivable, today: string) {
  const { loanId, formData, debt } = receivable.content;
  const loan = loanOf(store, loanId)?.content.formData;
  // Nothing is late on what the bank hasn't paid out.
  const day = receivable.content.awaitsPayout ? '' : today;
  const rows = debt.map((one) => ({ ...partsOf(one, day), ...chargeOf(store, receivable, one, day) }));
  const isSettled = rows.every((row) => row.openAmount <= 0 && row.openOverdueInterest <= 0);
  const common = {
    loanId,
    loanNum: loan?.loanNum,
    activationNo: Number(loan?.activationNo) || 0,
    contractId: formData.contractId,
    contractCode: formData.contractCode,
    custId: formData.custId,
    custCode: formData.custCode,
    custName: formData.custName,
    custEnName: englishNameOf(store, formData.custId),
    state: isSettled ? LOAN_STATE.settled : LOAN_STATE.running,
  };
  // Charges and deposits are neither principal nor interest.
  return rows.filter(isRent).map((row) => ({ ...common, ...row }));
}

function partsOf(debt: Debt, today: string) {
  const { id, term, planCollectDate, planCollectAmount, collectedAmount } = debt;
  const { principal, interest } = debt;
  const paid = paidPartsOf(interest, collectedAmount);
  const openAmount = openOf(debt);
  const isLate = openAmount > 0 && planCollectDate < today;
  return {
    ...{ id, uniqueId: id, term, planCollectDate, planCollectAmount, collectedAmount },
    ...{ principal, interest, openAmount },
    collectedPrincipal: paid.principal,
    collectedInterest: paid.interest,
    openPrincipal: subtractAmounts(principal, paid.principal),
    openInterest: subtractAmounts(interest, paid.interest),
    overdueDays: isLate ? Number(getDateDiff('days', planCollectDate, today)) : 0,
  };
}

function chargeOf(store: Store, { content: { formData } }: Receivable, debt: Debt, today: string) {
  const isCharged = formData.contractId && isRent(debt) && debt.planCollectDate < today;
  const lines = isCharged ? chargesOn(store, String(formData.contractId), [debt], today) : [];
  const openOverdueInterest = sumOf(lines, 'upaidOverdueInterest');
  const waived = debt.collectItemInfo.filter((item) => item.reverseState !== '1' && isWaivedCharge(store, item));
  const collectedOverdueInterest = subtractAmounts(
    sumOf(lines, 'collectedOverdueInterest'),
    lines.length ? sumOf(waived, 'thisCollectAmount') : 0,
  );
  const overdueInterest = addAmounts(openOverdueInterest, collectedOverdueInterest);
  return { overdueInterest, collectedOverdueInterest, openOverdueInterest };
}
