/**
 * What factoring and leases have of a limit. Where nobody has set anything apart for leases, whoever comes first draws on all
 * that is free; else each has its own part.
 */
import type { Store, Stored } from '@backend/server/contract';
import { allBy } from '@backend/store/finding';
import type { Limit } from '@/business/credit/records';
import { addAmounts, subtractAmounts, sumOf } from '@/core/money';

const LEASE = 'lease';

const kindsOf = ({ businessType }: Limit) => [businessType ?? []].flat();
export const servesLeases = (limit: Limit): boolean => kindsOf(limit).includes(LEASE);
export const servesFactoring = (limit: Limit): boolean =>
  !servesLeases(limit) || kindsOf(limit).some((kind) => kind !== LEASE);

const isSplit = (limit: Limit): boolean => servesFactoring(limit) && addAmounts(limit.leasingAmount) > 0;

/** What can still be drawn. */
export const freeIn = ({ totalLimitAmount, usedAmount }: Limit): number =>
  subtractAmounts(totalLimitAmount, usedAmount);

/** How much a kind of business can draw; without one, factoring. */
export function freeToDraw(store: Store, { id, content }: Stored, businessType?: unknown): number {
  const limit: Limit = content.formData;
  const free = addAmounts(limit.availableAmount);
  if (!isSplit(limit)) return free;
  // What was drawn for factoring on a limit for both wasn't always noted there.
  const parts = { ...limit, ...(servesLeases(limit) && partsOf(store, id, limit)) };
  const isLease = businessType === LEASE;
  const left = isLease
    ? subtractAmounts(parts.leasingAmount, usedForLeases(parts))
    : addAmounts(parts.forfaitingAvailableAmount);
  return Math.min(free, left);
}

export const usedForLeases = ({ usedAmount, forfaitingUsedAmount }: Limit): number =>
  subtractAmounts(usedAmount, forfaitingUsedAmount);

/** What each drawdown takes up of its limit, so that nothing is taken or given back twice. */
export const OCCUPIED = '_occupied';

const drawnOn = allBy(({ content }) => content.formData.limitId);

/** The parts of a limit as they follow from its total and its use; of a limit that serves both, contracts say what they draw on. */
export function partsOf(store: Store, id: string, limit: Limit): Limit {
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
  const left = subtractAmounts(forfaitingAmount, forfaitingUsedAmount);
  return {
    forfaitingAmount,
    forfaitingUsedAmount,
    forfaitingAvailableAmount: isShared ? Math.min(left, freeIn(limit)) : left,
  };
}
