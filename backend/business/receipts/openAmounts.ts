/** What receipts can pay: amounts due, and what their lateness costs as a row of its own. */
import type { Store } from '@backend/server/contract';
import { uniqBy } from 'lodash-es';
import { AMOUNT_TYPE, type Collected, type Debt, openOf, type Receivable } from '@/business/receipts/receivables';
import { isRent } from '@/business/schedules/records';
import { addAmounts, subtractAmounts, sumOf } from '@/core/money';
import { chargesOn } from './contractDebts';
import { isClaim, isWaivedCharge, itemsOn } from './items';
import { receivableOf } from './receivables';

interface OpenAmount {
  loanId: string;
  debtId: string;
  amountType: string;
  planCollectAmount: number;
  /** Booked on it, without what was carried over and what was waived. */
  actualCollectAmount: number;
  onAccountAmount: number;
  reductionAmount: number;
  /** Claimed by receipts, and not booked yet. */
  proCollect: number;
  /** What is still to be paid, whoever claims it. */
  open: number;
}

/** An amount due, and its late charge by a day if there is one. */
export function amountsOn(store: Store, receivable: Receivable, debt: Debt, date: string): OpenAmount[] {
  const charge = chargeOn(store, receivable, debt, date);
  return [
    amountOn(store, receivable, debt, AMOUNT_TYPE.rent, debt.planCollectAmount, openOf(debt)),
    ...(charge ? [amountOn(store, receivable, debt, AMOUNT_TYPE.lateCharge, charge.whole, charge.open)] : []),
  ];
}

function amountOn(
  store: Store,
  { content: { loanId } }: Receivable,
  { id: debtId, collectItemInfo, waivedAmount }: Debt,
  amountType: string,
  planCollectAmount: number,
  open: number,
): OpenAmount {
  const items = itemsOn(store, debtId).filter((item) => (item.amountType ?? AMOUNT_TYPE.rent) === amountType);
  const carried = new Set(items.filter(({ kind }) => kind === 'carried').map(({ itemId }) => itemId));
  const booked = collectItemInfo.filter((item) => item.amountType === amountType && item.reverseState !== '1');
  const isWaived = (item: Collected) => isWaivedCharge(store, item);
  const sum = (which: (item: Debt['collectItemInfo'][number]) => boolean) =>
    sumOf(booked.filter(which), 'thisCollectAmount');
  return {
    ...{ loanId, debtId, amountType, planCollectAmount, open },
    actualCollectAmount: sum((item) => !carried.has(item.itemId) && !isWaived(item)),
    onAccountAmount: sum((item) => carried.has(item.itemId)),
    reductionAmount: amountType === AMOUNT_TYPE.rent ? (waivedAmount ?? 0) : sum(isWaived),
    proCollect: sumOf(items.filter(isClaim), 'thisCollectAmount'),
  };
}

/** What was paid of a late charge beyond what it comes to: a payment of the rent can turn out to have come earlier. */
export function overpaidCharge(store: Store, loanId: string, debtId: string, date: string): number {
  const { debt: debts = [], formData } = receivableOf(store, loanId)?.content ?? {};
  const debt = debts.find(({ id }) => id === debtId);
  const isPaid = (item: Collected) =>
    item.amountType === AMOUNT_TYPE.lateCharge && item.reverseState !== '1' && !isWaivedCharge(store, item);
  const paid = sumOf(debt?.collectItemInfo.filter(isPaid), 'thisCollectAmount');
  if (!debt || !paid) return 0;
  const lines = chargesOn(store, String(formData?.contractId), [debt], date);
  // Each payment of the charge has a line of its own.
  const due = sumOf(uniqBy(lines, 'eachIndex'), 'planOverdueInterest');
  return Math.max(0, subtractAmounts(paid, due));
}

/** What the lateness of a rent costs until a day, paid or not. */
function chargeOn(store: Store, { content }: Receivable, debt: Debt, date: string) {
  const { contractId } = content.formData;
  // Nothing is late on what the bank hasn't paid out.
  if (!contractId || !isRent(debt) || content.awaitsPayout) return undefined;
  const lines = chargesOn(store, String(contractId), [debt], date);
  const open = sumOf(lines, 'upaidOverdueInterest');
  const whole = addAmounts(open, sumOf(lines, 'collectedOverdueInterest'));
  return whole ? { whole, open } : undefined;
}
