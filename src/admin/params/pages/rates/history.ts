/** Where a rate stands among the others of its level or currency, which come with the newest first. */
import { trStr } from '@/core/utilsI18n';
import { changeSince } from '../../rateChange';
import type { NewRate, Rate, RateKind } from './kinds';

type Placed = Pick<NewRate, 'startDate'>;

/** The rate that a new one follows. */
export const previousOf = <R extends Placed>(others: readonly R[], startDate?: string): R | undefined =>
  others.find((rate) => !startDate || rate.startDate < startDate);

/** Why a rate can't begin on this day. `before` is the rate that is being changed. */
export function whyNot(
  { isSeries }: Pick<RateKind, 'isSeries'>,
  others: readonly Placed[],
  startDate: string,
  before?: Placed,
): string | undefined {
  if (isSeries) {
    // A changed rate keeps its place between its neighbours.
    const earlier = others.find((one) => !before || one.startDate < before.startDate);
    const later = before && others.findLast((one) => one.startDate > before.startDate);
    if (earlier && startDate <= earlier.startDate) {
      return trStr(
        `启用日期不能早于上次启用日期（${earlier.startDate}）`,
        `It must be later than ${earlier.startDate}, when the last rate began`,
      );
    }
    if (later && startDate >= later.startDate) {
      return trStr(
        `启用日期不能晚于下次启用日期（${later.startDate}）`,
        `It must be earlier than ${later.startDate}, when the next rate begins`,
      );
    }
  }
  return others.some((one) => one.startDate === startDate)
    ? trStr('该日已有利率', 'There is a rate from this day on already')
    : undefined;
}

/** The rate with its distance to the one before it. */
export const withChange = <R extends NewRate>(rate: R, others: readonly Rate[]): R => ({
  ...rate,
  ...changeSince(previousOf(others, rate.startDate)?.value, rate.value, 100),
});
