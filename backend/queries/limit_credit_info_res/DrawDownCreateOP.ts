/*
 * Narrows the limits in two rounds: first to those valid now with an amount left above zero, then
 * to those this user may draw on.
 */
import { readAmount } from '@/core/money';
import type { StoredQuery } from '../../contract';
import { isValid, mayDrawOn } from '../../workflow/drawdowns';

/** The limits from which the user can take a drawdown just now. */
export const query: StoredQuery = (_, { store, user, internals, now }) => {
  // The right to draw is judged with the internal store, while the limits listed come from the
  // store of the call.
  const sees = { store: internals.store, user };
  return store
    .all('limit_credit_info_res')
    .filter((limit) => isValid(limit, now()) && readAmount(limit.content.formData.availableAmount) > 0)
    .filter((limit) => mayDrawOn(limit, sees))
    .map(({ id, content: { formData } }) => {
      const { custName, custEnglishName, limitCode, businessType, totalLimitAmount, availableAmount, limitEndDate } =
        formData;
      const shown = { custName, custEnglishName, limitCode, businessType, totalLimitAmount };
      return { id, LimitUniqueId: id, ...shown, availableAmount, limitEndDate };
    });
};
