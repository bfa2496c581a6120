/** Compares the business with the books at a month's end. Both sides are worked out from what is stored, row by row. */
import { principalOut, wasBooked } from '@backend/business/receipts/bookedParts';
import { loanOf } from '@backend/business/receipts/dues';
import { instructionsOf, PAYMENTS } from '@backend/business/receipts/payments';
import { isFactoring } from '@backend/business/schedules/storedSchedules';
import type { Store, StoredQuery } from '@backend/server/contract';
import { releasedOf, save } from '@backend/store/versions';
import { ACCOUNTS, COMPARED, type Compared, type Comparison, periodOf } from '@/business/accounting/comparison';
import { PAYMENT_TYPE, RESULT } from '@/business/receipts/payments';
import type { Receivable } from '@/business/receipts/receivables';
import { isRent, ROW } from '@/business/schedules/records';
import { readAmount, subtractAmounts, sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import { linesIn } from './batches';
import { type At, entriesIn } from './entries';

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
  const paidOut = new Set(
    store.all(PAYMENTS).flatMap(({ content: { formData } }) => [formData.loanId, ...listIn<unknown>(formData.loanIds)]),
  );
  return (store.all('account_receivable') as readonly unknown[] as readonly Receivable[])
    .filter(({ content }) => paidOut.has(content.loanId))
    .flatMap((one) => kept(store, one, item, date));
}

/** What the business has had paid. Expenses are none of it. */
const paidBy = (store: Store, date: string): Side[] =>
  store
    .all(PAYMENTS)
    .filter(({ status, content }) => status === 'RELEASE' && content.formData.paymentType !== PAYMENT_TYPE.other)
    .flatMap((payment) =>
      instructionsOf(payment)
        .filter(({ workFlowResult, paymentDate }) => workFlowResult === RESULT.succeeded && String(paymentDate) <= date)
        .map(({ uniqueId, payee, payeeAmount, paymentDate }) => ({
          ...{ id: String(uniqueId), date: String(paymentDate) },
          ...{ name: `${payment.content.formData.workFlowNO} ${payee ?? ''}`.trim(), amount: readAmount(payeeAmount) },
        })),
    );

/** What a loan, or its deposit, comes to on the day. */
function kept(store: Store, { id, content }: Receivable, item: Compared, date: string): Side[] {
  const loan = loanOf(store, content.loanId)?.content.formData;
  const contract = store.find(releasedOf('contract_main_info'), String(loan?.contractId ?? ''))?.content.formData;
  const begins = String(loan?.actualLoanDate ?? '');
  if (!loan || begins > date) return [];
  const row = (amount: number): Side[] =>
    amount ? [{ id, date: begins, name: `${loan.loanNum} ${content.formData.custName}`, amount }] : [];
  if (item === 'deposits') {
    const moves = (content.margin ?? []).flatMap((one) => one.moves ?? []).filter((move) => move.date <= date);
    const items = content.debt.filter(({ term }) => term === ROW.deposit).flatMap((debt) => debt.collectItemInfo);
    const paidIn = sumOf(
      items.filter((item) => wasBooked(item, date)),
      'thisCollectAmount',
    );
    return row(
      subtractAmounts(
        paidIn,
        sumOf(moves, ({ kind, amount }) => (kind === 'fill' ? -amount : amount)),
      ),
    );
  }
  if (isFactoring(contract?.businessType) !== (item === 'factoring')) return [];
  const out = sumOf(content.debt.filter(isRent), (debt) => principalOut(debt, date));
  return row(subtractAmounts(loan.loanAmount, out));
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
