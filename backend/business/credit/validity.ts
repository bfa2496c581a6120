/** How long limits are good for: nothing new is drawn on one that has ended, nor lent by it. */
import type { Store, Stored } from '@backend/server/contract';
import type { Title } from '@backend/server/texts';
import { releasedOf } from '@backend/store/versions';
import type { Limit } from '@/business/credit/records';
import { dayOf } from '@/core/dateUtil';
import { addAmounts } from '@/core/money';

const VALID = '1';

export const hasEnded = ({ limitEndDate }: Limit, now: Date): boolean =>
  Boolean(limitEndDate) && String(limitEndDate) < dayOf(now);

/** What customers read that they can still draw. */
export const leftOf = (limit: Limit, now: Date): number =>
  hasEnded(limit, now) ? 0 : addAmounts(limit.availableAmount);

/** Whether a limit can still be drawn on. */
export const isValid = ({ content: { formData } }: Stored, now: Date): boolean =>
  formData.limitStatus === VALID && !hasEnded(formData, now);

export const namesOfLimit = ({ content }: Stored): Title => {
  const { custName, custEnglishName, limitCode } = content.formData;
  return [`${custName}的额度${limitCode}`, `The limit ${limitCode} of ${custEnglishName || custName}`];
};

export const NO_LIMIT: Title = ['请选择已批准的额度', 'Please choose a limit in force'];

/** Why nothing new can be drawn on a limit. */
export function faultOfLimit(store: Store, limitId: unknown, now: Date): Title | undefined {
  const limit = store.find(releasedOf('limit_credit_info'), String(limitId));
  if (!limit) return NO_LIMIT;
  if (isValid(limit, now)) return undefined;
  const [name, enName] = namesOfLimit(limit);
  const { limitStatus, limitEndDate } = limit.content.formData;
  return limitStatus === VALID
    ? [
        `${name}已于${limitEndDate}到期，请先通过额度修正延长有效期`,
        `${enName} ended on ${limitEndDate}: please have it extended first`,
      ]
    : [`${name}已不能使用`, `${enName} can’t be drawn on any more`];
}

/** An approval lengthens a limit only if it names a later end, and one that comes too late may find that passed as well. */
export const staysEnded = (limit: Limit, now: Date): Title | undefined =>
  hasEnded(limit, now)
    ? [
        `额度${limit.limitCode}的到期日为${limit.limitEndDate}，已过期：批准后仍不能用款`,
        `The limit ${limit.limitCode} ends on ${limit.limitEndDate}, which has passed: nothing can be drawn on it even once this is approved`,
      ]
    : undefined;
