/**
 * What the books have of each rent. It stays as it was booked, whatever a later schedule says: the next payment makes up for
 * that. So business and books agree at every step.
 */
import { partition } from 'lodash-es';
import {
  AMOUNT_TYPE,
  type Collected,
  type Debt,
  openOf,
  type PaidParts,
  paidPartsOf,
} from '@/business/receipts/receivables';
import { isRent } from '@/business/schedules/records';
import { addAmounts, subtractAmounts, sumOf } from '@/core/money';

const isOfRent = ({ amountType }: Collected) => amountType !== AMOUNT_TYPE.lateCharge;
const isStanding = ({ reverseState }: Collected) => reverseState !== '1';
const isOff = (item: Collected) => item.amountType === AMOUNT_TYPE.writtenOff && isStanding(item);

/**
 * An amount due; a rent with the parts of its items. Money pays the interest first, then what the books still have of the
 * principal; more than that was written off before, and is a gain. A waiver is of both, though the books never had its
 * interest: nobody pays that any more. Interest isn't written off, and is owed as before.
 */
export function withParts(debt: Debt): Debt {
  if (!isRent(debt)) return debt;
  const { principal = 0, interest = 0 } = debt;
  const known = debt.collectItemInfo.flatMap((item) => (isOfRent(item) && isStanding(item) && item.booked) || []);
  let owed = subtractAmounts(principal, sumOf(known, 'principal'));
  let unpaid = subtractAmounts(interest, sumOf(known, 'interest'));
  const collectItemInfo = debt.collectItemInfo.map((item) => {
    if (item.booked || !isOfRent(item) || !isStanding(item)) return item;
    const parts = paidPartsOf(unpaid, item.thisCollectAmount);
    const booked = { principal: Math.min(parts.principal, owed), interest: isOff(item) ? 0 : parts.interest };
    owed = subtractAmounts(owed, booked.principal);
    unpaid = subtractAmounts(unpaid, booked.interest);
    return { ...item, booked };
  });
  return { ...debt, collectItemInfo };
}

/**
 * What was paid of a rent, or waived, as the books have it. That differs from what the plan says where an earlier payment of
 * its interest was booked back since, or another schedule asks for less interest. What was written off makes up for the rest.
 */
export function paidPartsIn(rent: Debt): PaidParts {
  const items = withParts(rent).collectItemInfo.filter((item) => isOfRent(item) && isStanding(item));
  const [off = 0, others = 0] = partition(items, isOff).map((some) => sumOf(some, ({ booked }) => booked?.principal));
  const paid = subtractAmounts(rent.planCollectAmount, openOf(rent));
  const planned = paidPartsOf(rent.interest, paid).principal;
  const principal = Math.min(Math.max(planned, others), addAmounts(others, off));
  return { principal, interest: subtractAmounts(paid, principal) };
}

/** Whether the books had an item at the end of a day. */
export const wasBooked = (item: Collected, date: string): boolean =>
  (item.bookedOn ?? item.thisCollectDate ?? '') <= date &&
  (isStanding(item) || (item.bookedBackOn !== undefined && item.bookedBackOn > date));

/** What of a rent's principal had left the books by the end of a day: paid, waived or written off. */
export const principalOut = (rent: Debt, date = '9999-12-31'): number =>
  sumOf(
    withParts(rent).collectItemInfo.filter((item) => isOfRent(item) && wasBooked(item, date)),
    ({ booked }) => booked?.principal,
  );

/** A new schedule puts the principal of a loan on other terms: as much of it as before stays written off. */
export function keepWrittenOff(debts: readonly Debt[], before: readonly Debt[]): Debt[] {
  const off = before.flatMap((debt) => withParts(debt).collectItemInfo.filter(isOff));
  const [first] = off;
  if (!first) return [...debts];
  const rows = debts.map((debt) => {
    const [[known], others] = partition(debt.collectItemInfo, isOff);
    const out = principalOut({ ...debt, collectItemInfo: others });
    const room = isRent(debt) ? Math.max(0, subtractAmounts(debt.principal, out)) : 0;
    return { debt, known, others, room, kept: Math.min(room, known?.booked?.principal ?? 0) };
  });
  // Each term keeps its own, as far as it still can; others take the rest.
  let left = subtractAmounts(
    sumOf(off, ({ booked }) => booked?.principal),
    sumOf(rows, 'kept'),
  );
  return rows.map(({ debt, known, others, room, kept }) => {
    const more = Math.min(subtractAmounts(room, kept), left);
    left = subtractAmounts(left, more);
    const principal = addAmounts(kept, more);
    if (!known && !principal) return debt;
    const own = known ?? { ...first, itemId: `${first.flowid}${debt.id}`, thisCollectAmount: openOf(debt) };
    return { ...debt, collectItemInfo: [...others, { ...own, booked: { principal, interest: 0 } }] };
  });
}

/** What was booked back from terms that are gone stays with the last one: the books had it for some days. */
export function keepBookedBack(debts: readonly Debt[], before: readonly Debt[]): Debt[] {
  const left = new Set(debts.map(({ id }) => id));
  const gone = before.filter(({ id }) => !left.has(id)).flatMap(({ collectItemInfo }) => collectItemInfo);
  const last = debts.findLast(isRent);
  return debts.map((debt) =>
    debt === last
      ? { ...debt, collectItemInfo: [...debt.collectItemInfo, ...gone.filter((item) => !isStanding(item))] }
      : debt,
  );
}
