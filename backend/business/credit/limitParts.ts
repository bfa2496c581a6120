/**
 * What factoring and leases have of a limit. Where nobody has set anything apart for leases, whoever comes first draws on all
 * that is free; else each has its own part.
 */
import type { Store, Stored } from '@backend/server/contract';
import type { Title } from '@backend/server/texts';
import { allBy } from '@backend/store/finding';
import { releasedOf } from '@backend/store/versions';
import type { Limit } from '@/business/credit/records';
import { addAmounts, compareAmounts, formatAmount, subtractAmounts, sumOf } from '@/core/money';

export const LEASE = 'lease';

const kindsOf = ({ businessType }: Limit) => [businessType ?? []].flat();
export const servesLeases = (limit: Limit): boolean => kindsOf(limit).includes(LEASE);
export const servesFactoring = (limit: Limit): boolean =>
  !servesLeases(limit) || kindsOf(limit).some((kind) => kind !== LEASE);

const isSplit = (limit: Limit): boolean => servesFactoring(limit) && addAmounts(limit.leasingAmount) > 0;

/** What can still be drawn: less than nothing where the limit was lowered below what is used. */
const freeIn = ({ totalLimitAmount, usedAmount }: Limit): number => subtractAmounts(totalLimitAmount, usedAmount);

/** How much a kind of business can draw; without one, factoring. */
export function freeToDraw(store: Store, { id, content }: Stored, businessType?: unknown): number {
  const limit: Limit = content.formData;
  const free = freeIn(limit);
  if (!isSplit(limit)) return free;
  // What was drawn for factoring on a limit for both wasn't always noted there.
  const parts = { ...limit, ...amountsOf(store, id, limit) };
  const left =
    businessType === LEASE
      ? subtractAmounts(parts.leasingAmount, usedForLeases(parts))
      : subtractAmounts(parts.forfaitingAmount, parts.forfaitingUsedAmount);
  return Math.min(free, left);
}

/** How much a contract has taken up of its limit. */
export const occupiedBy = (store: Store, contractId: string): number =>
  addAmounts(store.find(OCCUPIED, contractId)?.content.formData.amount);

/** How much a contract can have of its limit: what all others leave. */
export function availableFor(store: Store, { id, content: { formData } }: Stored): number {
  const limit = store.find(releasedOf('limit_credit_info'), String(formData.limitId));
  const free = limit && freeToDraw(store, limit, formData.businessType);
  return Math.max(0, addAmounts(free, occupiedBy(store, id)));
}

export const usedForLeases = ({ usedAmount, forfaitingUsedAmount }: Limit): number =>
  subtractAmounts(usedAmount, forfaitingUsedAmount);

const WHOLE: Title = ['额度', 'the limit'];
const FACTORED: Title = ['保理额度', 'the factoring part of the limit'];
const LEASED: Title = ['短融额度', 'the short-term part of the limit'];

/** What a kind of business draws on. */
export const partFor = (limit: Limit, businessType: unknown): Title =>
  isSplit(limit) ? (businessType === LEASE ? LEASED : FACTORED) : WHOLE;

/** A limit may be lowered below what is used of it, as a whole or in a part. Whoever decides on that reads it. */
export function loweredBelowUse(limit: Limit): Title | undefined {
  const { limitCode, totalLimitAmount, usedAmount, forfaitingAmount, forfaitingUsedAmount, leasingAmount } = limit;
  const whole = [WHOLE, totalLimitAmount, usedAmount] as const;
  const parts = [
    [FACTORED, forfaitingAmount, forfaitingUsedAmount],
    [LEASED, leasingAmount, usedForLeases(limit)],
  ] as const;
  const lowered = [whole, ...(isSplit(limit) ? parts : [])].find(([, left, used]) => compareAmounts(left, used) < 0);
  if (!lowered) return undefined;
  const [[name, enName], ...amounts] = lowered;
  const [left, used] = amounts.map((amount) => formatAmount(amount ?? 0));
  return [
    `${name}${limitCode}已用${used}，批准后仅为${left}：不能再用款`,
    `${used} of ${enName} ${limitCode} are used, but only ${left} would be granted: nothing more could be drawn`,
  ];
}

/** What each drawdown takes up of its limit, so that nothing is taken or given back twice. */
export const OCCUPIED = '_occupied';

const drawnOn = allBy(({ content }) => content.formData.limitId);

/**
 * What follows from the total of a limit, its parts and its use, as everybody reads it: nobody has less than nothing left. Of
 * a limit that serves both, contracts say what they draw on.
 */
export function amountsOf(store: Store, id: string, limit: Limit) {
  const isShared = servesFactoring(limit) && servesLeases(limit);
  const isFactored = (drawdown: Stored) => {
    const { businessType = LEASE } = store.find('contract_main_info', drawdown.id)?.content.formData ?? {};
    return businessType !== LEASE;
  };
  const forfaitingUsedAmount = isShared
    ? sumOf(drawnOn(store.all(OCCUPIED), id).filter(isFactored), ({ content }) => content.formData.amount)
    : addAmounts(limit.forfaitingUsedAmount);
  const isWhole = servesFactoring(limit) && !isSplit(limit);
  const forfaitingAmount = isWhole ? limit.totalLimitAmount : limit.forfaitingAmount;
  const availableAmount = Math.max(0, freeIn(limit));
  const left = Math.max(0, subtractAmounts(forfaitingAmount, forfaitingUsedAmount));
  return {
    availableAmount,
    forfaitingAmount,
    forfaitingUsedAmount,
    forfaitingAvailableAmount: Math.min(left, availableAmount),
  };
}
