/** How money that came in is entered in the books: once for each item, from where the money is to what it pays. */
import { type At, entryFor, openDay, postEntry, takeBack } from '@backend/business/accounting/entries';
import type { Store } from '@backend/server/contract';
import { BOOKED } from '@/business/accounting/records';
import { AMOUNT_TYPE, type Receivable } from '@/business/receipts/receivables';
import type { Flow, VerificationItem } from '@/business/receipts/records';
import { COMPENSATION, isRent, ROW, withCompensation } from '@/business/schedules/records';
import { addAmounts, subtractAmounts, sumOf } from '@/core/money';
import { isClaim, itemsOf } from './items';
import { receivableOf } from './receivables';

/** What the books still hold of a receipt as unclaimed money. */
export const unclaimedOf = (store: Pick<Store, 'all'>, { flowid, unclaimedAmount = 0 }: Flow): number =>
  subtractAmounts(
    unclaimedAmount,
    sumOf(
      itemsOf(store, flowid).filter((item) => !isClaim(item)),
      'fromUnclaimed',
    ),
  );

type Amounts = Record<string, number | undefined>;

/** Where the money of an item is before it is booked. */
const sourceOf = ({ thisCollectAmount, fromUnclaimed = 0, deductionId }: VerificationItem): Amounts =>
  deductionId
    ? { deposit: thisCollectAmount }
    : { unclaimed: fromUnclaimed, bank: subtractAmounts(thisCollectAmount, fromUnclaimed) };

/** Enters an item that was just booked on what it pays. */
export function enterCollected(store: Store, item: VerificationItem, at: At): void {
  const { itemId, loanId, custId, custName, verificationDate, remark } = item;
  const receivable = loanId ? receivableOf(store, loanId) : undefined;
  const contractId = String(receivable?.content.formData.contractId ?? '');
  const contract = store.find('contract_main_info', contractId)?.content.formData;
  postEntry(
    store,
    {
      event: BOOKED.collected,
      kind: kindOf(contract),
      postingDate: verificationDate,
      bookedFor: itemId,
      amounts: { ...sourceOf(item), ...paidBy(item, receivable) },
      more: { custId, custName, loanId, contractCode: contract?.ContractCode as string | undefined, summary: remark },
    },
    at,
  );
}

/** Which templates book what happens on a contract. */
export const kindOf = (contract: { businessType?: unknown } | undefined): 'lease' | 'factoring' =>
  !contract?.businessType || String([contract.businessType].flat()[0]) === 'lease' ? 'lease' : 'factoring';

function paidBy({ itemId, amountType, debtId, thisCollectAmount }: VerificationItem, receivable?: Receivable): Amounts {
  const debt = withCompensation(receivable?.content.debt ?? []).find(({ id }) => id === debtId);
  if (amountType === AMOUNT_TYPE.lateCharge) return { lateCharge: thisCollectAmount };
  if (debt?.term === ROW.deposit) return { margin: thisCollectAmount };
  // The account takes what customers pay for breaking a contract, late or early.
  if (debt?.chargeType === COMPENSATION) return { lateCharge: thisCollectAmount };
  if (!debt || !isRent(debt)) return { charge: thisCollectAmount };
  const { principal, interest } = debt.collectItemInfo.find((item) => item.itemId === itemId)?.booked ?? {};
  return { principal, interest, recovered: subtractAmounts(thisCollectAmount, principal, interest) };
}

/** A rest that is to be refunded is owed to the customer. */
export function enterRest(store: Store, item: VerificationItem, at: At): void {
  const { itemId, thisCollectAmount, tradeDate, custId, custName } = item;
  const amounts = { ...sourceOf(item), balance: thisCollectAmount };
  const postingDate = openDay(store, tradeDate, at.now);
  postEntry(store, { event: BOOKED.balance, postingDate, bookedFor: itemId, amounts, more: { custId, custName } }, at);
}

export function withdrawRest(store: Store, itemId: string, at: At): void {
  const entry = entryFor(store, BOOKED.balance, itemId);
  if (entry) takeBack(store, entry, openDay(store, entry.content.formData.postingDate, at.now), at);
}

/** Enters what is left of a receipt that nobody has claimed. Answers how much the books hold as such. */
export function enterUnclaimed(store: Store, flow: Flow, at: At): number {
  const { flowid, transDate, unVerifiedAmount, unclaimedAmount = 0, custName } = flow;
  const amount = subtractAmounts(unVerifiedAmount, unclaimedOf(store, flow));
  if (amount <= 0 || unclaimedAmount) return unclaimedAmount;
  // Whoever claims it soon books it as of the day on which it came: it was there by then.
  const postingDate = openDay(store, transDate, at.now);
  const amounts = { bank: amount };
  postEntry(store, { event: BOOKED.unclaimed, postingDate, bookedFor: flowid, amounts, more: { custName } }, at);
  return addAmounts(unclaimedAmount, amount);
}
