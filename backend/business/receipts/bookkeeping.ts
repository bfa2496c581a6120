/**
 * What each term of a loan consists of, and what was paid of it. Nobody keeps these books by hand: they follow from what is
 * owed and what came in.
 */
import type { Store, Stored } from '@backend/server/contract';
import { numberOfCustomer } from '@backend/server/customers';
import { oncePerDocument } from '@backend/store/finding';
import { need, releasedOf } from '@backend/store/versions';
import { AMOUNT_TYPE, type Debt, openOf, paidPartsOf, type Receivable } from '@/business/receipts/receivables';
import { isRent } from '@/business/schedules/records';
import { getDateDiff } from '@/core/dateUtil';
import { addAmounts, subtractAmounts, sumOf } from '@/core/money';
import { chargesBy } from './contractDebts';
import { englishDebtorOf, loanOf } from './dues';
import { waivedChargesIn } from './items';

/** Of a loan. */
const LOAN_STATE = { running: '1', /** Nothing is owed on it, late charges included. */ settled: '2' } as const;

/** Customers may not read the receipts behind their own payments: what was waived is told apart in the whole store. */
export const bookkeepingIn = (store: Store, today: string, whole = store) =>
  (store.all('account_receivable') as readonly unknown[] as readonly Receivable[]).flatMap((receivable) =>
    bookkeepingOn(store, receivable, today, whole),
  );

export function bookkeepingOn(store: Store, receivable: Receivable, today: string, whole = store) {
  const { loanId, formData, awaitsPayout } = receivable.content;
  const contract = store.find(releasedOf('contract_main_info'), String(formData.contractId ?? ''));
  // Nothing is late on what the bank hasn't paid out.
  const day = awaitsPayout ? '' : today;
  const waived = waivedChargesIn(whole, receivable);
  const customer = [numberOfCustomer(store, formData.custId), englishDebtorOf(store, receivable.content)] as const;
  return booksOf(receivable, loanOf(store, loanId), contract, ...customer, day, waived);
}

const booksOf = oncePerDocument(
  (
    { content: { loanId, formData, debt } }: Receivable,
    loan: Stored | undefined,
    contract: Stored | undefined,
    custCode: string | undefined,
    custEnName: string | undefined,
    day: string,
    waivedCharges: string,
  ) => {
    const waived = new Set(waivedCharges.split(','));
    const isCharged = (one: Debt) =>
      formData.contractId && isRent(one) && one.planCollectDate < day && !wasPaidInTime(one);
    const rows = debt.map((one) => ({
      // First, see `oncePerDocument`.
      id: one.id,
      ...partsOf(one, day),
      ...chargeOf(one, isCharged(one) ? chargesBy(need(contract), [one], day) : [], waived),
    }));
    const isSettled = rows.every((row) => row.openAmount <= 0 && row.openOverdueInterest <= 0);
    const common = {
      loanNum: loan?.content.formData.loanNum,
      activationNo: Number(loan?.content.formData.activationNo) || 0,
      contractId: formData.contractId,
      contractCode: formData.contractCode,
      custId: formData.custId,
      custCode,
      custName: formData.custName,
      custEnName,
      state: isSettled ? LOAN_STATE.settled : LOAN_STATE.running,
    };
    // Charges and deposits are neither principal nor interest.
    return rows.filter(isRent).map((row) => ({ loanId, ...common, ...row }));
  },
);

/** Most rents are: what others cost takes its time to be worked out. */
const wasPaidInTime = (debt: Debt): boolean =>
  openOf(debt) <= 0 &&
  debt.collectItemInfo.every(
    ({ amountType, thisCollectDate = '9' }) =>
      amountType === AMOUNT_TYPE.rent && thisCollectDate <= debt.planCollectDate,
  );

function partsOf(debt: Debt, today: string) {
  const { id, term, planCollectDate, planCollectAmount, collectedAmount } = debt;
  const { principal, interest } = debt;
  const paid = paidPartsOf(interest, collectedAmount);
  const openAmount = openOf(debt);
  // What the customer was let off is open no more, and wasn't collected either.
  const settled = paidPartsOf(interest, subtractAmounts(planCollectAmount, openAmount));
  const isLate = openAmount > 0 && planCollectDate < today;
  return {
    ...{ uniqueId: id, term, planCollectDate, planCollectAmount, collectedAmount },
    ...{ principal, interest, openAmount },
    collectedPrincipal: paid.principal,
    collectedInterest: paid.interest,
    openPrincipal: subtractAmounts(principal, settled.principal),
    openInterest: subtractAmounts(interest, settled.interest),
    overdueDays: isLate ? Number(getDateDiff('days', planCollectDate, today)) : 0,
  };
}

function chargeOf(debt: Debt, lines: ReturnType<typeof chargesBy>, waivedCharges: ReadonlySet<string>) {
  const openOverdueInterest = sumOf(lines, 'upaidOverdueInterest');
  const waived = debt.collectItemInfo.filter((item) => item.reverseState !== '1' && waivedCharges.has(item.itemId));
  // More may have been waived than is due by now: a payment can turn out to have come earlier.
  const collectedOverdueInterest = Math.max(
    0,
    subtractAmounts(sumOf(lines, 'collectedOverdueInterest'), sumOf(waived, 'thisCollectAmount')),
  );
  const overdueInterest = addAmounts(openOverdueInterest, collectedOverdueInterest);
  return { overdueInterest, collectedOverdueInterest, openOverdueInterest };
}
