/** Compares the business with the books at a month's end. Both sides are worked out from what is stored, row by row. */
import { principalOut, wasBooked } from '@backend/business/receipts/bookedParts';
import { loanOf } from '@backend/business/receipts/dues';
import { instructionsOf, PAYMENTS } from '@backend/business/receipts/payments';
import { isFactoring } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored, StoredQuery } from '@backend/server/contract';
import { releasedOf, save } from '@backend/store/versions';
import { ACCOUNTS, COMPARED, type Compared, type Comparison, periodOf } from '@/business/accounting/comparison';
import { BOOKED } from '@/business/accounting/records';
import { heldBack } from '@/business/factoring/paymentCharges';
import type { BankInstruction } from '@/business/factoring/paymentRequests';
import { PAYMENT_TYPE, type PaymentType, RESULT } from '@/business/receipts/payments';
import { isHeldBack, type Receivable } from '@/business/receipts/receivables';
import { isRent, ROW } from '@/business/schedules/records';
import type { FormValues } from '@/core/documents/types';
import { addAmounts, readAmount, subtractAmounts, sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import { linesIn } from './batches';
import { type At, entriesIn, entryFor } from './entries';

const COMPARISONS = 'business_finance_compare';

export interface Side {
  id: string;
  date: string;
  name: string;
  amount: number;
}

const ROOT = 'props.widgetData.rootFormData';

/** One side of the compared item that a page shows; without one there is nothing to tell. */
export const rowsOf =
  (side: typeof financeSide): StoredQuery =>
  ({ [`${ROOT}.item`]: item, [`${ROOT}.accountantDate`]: date }, { internals }) =>
    Object.hasOwn(COMPARED, String(item))
      ? side(internals.store, item as Compared, String(date)).map((row) => ({ ...row, uniqueId: row.id }))
      : [];

export function financeSide(store: Store, item: Compared, date: string): Side[] {
  const [account, grows, isOneSided] = ACCOUNTS[item];
  return linesIn(entriesIn(store))
    .filter(({ subjectNumber, postingDate }) => subjectNumber === account && postingDate <= date)
    .filter(({ PK: side }) => !isOneSided || side === grows)
    .map(({ id, postingDate, documentNo, summary, PK: side, amount }) => ({
      ...{ id, date: postingDate, name: `${documentNo} ${summary}`.trim() },
      amount: side === grows ? amount : -amount,
    }));
}

export function businessSide(store: Store, item: Compared, date: string): Side[] {
  if (item === 'payouts') return paidBy(store, date);
  const payments = new Map<unknown, Stored[]>();
  for (const payment of store.all(PAYMENTS)) {
    const { activationId, loanId = activationId, loanIds } = payment.content.formData;
    for (const id of [loanId, ...listIn<unknown>(loanIds)]) payments.set(id, [...(payments.get(id) ?? []), payment]);
  }
  return (store.all('account_receivable') as readonly unknown[] as readonly Receivable[]).flatMap((one) => {
    const own = payments.get(one.content.loanId);
    return own ? kept(store, one, own, item, date) : [];
  });
}

/** What has left of a payment by a day. Where its month was closed by then, it counts from the day of its entry. */
const paidOf = (store: Store, payment: Stored, date: string): readonly BankInstruction[] =>
  payment.status === 'RELEASE'
    ? instructionsOf(payment).filter(({ workFlowResult, uniqueId = '', paymentDate }) => {
        const { postingDate = paymentDate } = entryFor(store, BOOKED.paid, uniqueId)?.content.formData ?? {};
        return workFlowResult === RESULT.succeeded && String(postingDate) <= date;
      })
    : [];

const paidIn = (store: Store, payments: readonly Stored[], type: PaymentType, date: string) =>
  payments
    .filter(({ content }) => content.formData.paymentType === type)
    .flatMap((payment) => paidOf(store, payment, date));

/** What has left of a loan by a day, with what was held back from it. Several loans are only paid as a whole. */
function lentBy(store: Store, payments: readonly Stored[], loan: FormValues, date: string): number {
  const { loanAmount, chargeList, marginList } = loan;
  const paid = paidIn(store, payments, PAYMENT_TYPE.request, date);
  if (!paid.length) return 0;
  if (payments.some(({ content }) => listIn(content.formData.loanIds).length)) return readAmount(loanAmount as string);
  return addAmounts(sumOf(paid, 'payeeAmount'), heldBack(chargeList, marginList));
}

/** What the business has had paid. Expenses are none of it. */
const paidBy = (store: Store, date: string): Side[] =>
  store
    .all(PAYMENTS)
    .filter(({ content }) => content.formData.paymentType !== PAYMENT_TYPE.other)
    .flatMap((payment) =>
      paidOf(store, payment, date).map(({ uniqueId, payee, payeeAmount, paymentDate }) => ({
        ...{ id: String(uniqueId), date: String(paymentDate) },
        ...{ name: `${payment.content.formData.workFlowNO} ${payee ?? ''}`.trim(), amount: readAmount(payeeAmount) },
      })),
    );

/** What a loan, or its deposit, comes to on the day. */
function kept(
  store: Store,
  { id, content }: Receivable,
  payments: readonly Stored[],
  item: Compared,
  date: string,
): Side[] {
  const loan = loanOf(store, content.loanId)?.content.formData;
  const contract = store.find(releasedOf('contract_main_info'), String(loan?.contractId ?? ''))?.content.formData;
  const begins = String(loan?.actualLoanDate ?? '');
  if (!loan) return [];
  const lent = lentBy(store, payments, loan, date);
  const row = (amount: number): Side[] =>
    amount ? [{ id, date: begins, name: `${loan.loanNum} ${content.formData.custName}`, amount }] : [];
  if (item === 'deposits') {
    // What goes back to customers leaves when the bank pays it.
    const refunds = new Set(payments.map((payment) => payment.id));
    const moves = (content.margin ?? [])
      .flatMap((one) => one.moves ?? [])
      .filter((move) => move.date <= date && !refunds.has(move.id));
    // What is held back is there with the payout; customers may pay theirs before.
    const items = content.debt
      .filter(({ term }) => term === ROW.deposit)
      .flatMap((debt) =>
        debt.collectItemInfo.filter((item) => (isHeldBack(debt, item) ? lent > 0 : wasBooked(item, date))),
      );
    const collected = sumOf(items, 'thisCollectAmount');
    return row(
      subtractAmounts(
        collected,
        sumOf(moves, ({ kind, amount }) => (kind === 'fill' ? -amount : amount)),
        sumOf(paidIn(store, payments, PAYMENT_TYPE.deposit, date), 'payeeAmount'),
      ),
    );
  }
  if (isFactoring(contract?.businessType) !== (item === 'factoring')) return [];
  const out = sumOf(content.debt.filter(isRent), (debt) => principalOut(debt, date));
  return row(subtractAmounts(lent, out));
}

/** Keeps the results of a month; those that were there are replaced. */
export function compare(store: Store, accountantDate: string, { by }: At): void {
  const [year = '', period = ''] = periodOf(accountantDate).split('-');
  store.together(() => {
    for (const item of Object.keys(COMPARED) as Compared[]) {
      const [businessAmount, financeAmount] = [businessSide, financeSide].map((side) =>
        sumOf(side(store, item, accountantDate), 'amount'),
      ) as [number, number];
      const difference = subtractAmounts(financeAmount, businessAmount);
      const formData: Comparison = { year, period, accountantDate, item, businessAmount, financeAmount, difference };
      const before = store
        .all(COMPARISONS)
        .find(({ content }) => content.formData.accountantDate === accountantDate && content.formData.item === item);
      save(store, COMPARISONS, { id: before?.id, content: { formData: { ...formData } } }, by);
    }
  });
}
