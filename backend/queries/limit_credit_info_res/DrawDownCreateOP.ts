import dayjs from '@/core/dayjs';
import { readAmount } from '@/core/money';
import type { StoredQuery } from '../../contract';
import { mayDrawOn } from '../../workflow/drawdowns';

const VALID = '1';

/** The limits from which the user can take a drawdown just now. */
export const query: StoredQuery = (_, { store, user, internals, now }) => {
  const today = dayjs(now()).format('YYYY-MM-DD');
  const sees = { store: internals.store, user };
  return store
    .all('limit_credit_info_res')
    .filter(({ content: { formData } }) => {
      const { limitStatus, limitEndDate, availableAmount } = formData;
      const isValid = limitStatus === VALID && (!limitEndDate || String(limitEndDate) >= today);
      return isValid && readAmount(availableAmount) > 0;
    })
    .filter((limit) => mayDrawOn(limit, sees))
    .map(({ id, content: { formData } }) => {
      const { custName, limitCode, businessType, totalLimitAmount, availableAmount, limitEndDate } = formData;
      const shown = { custName, limitCode, businessType, totalLimitAmount, availableAmount, limitEndDate };
      return { id, LimitUniqueId: id, ...shown };
    });
};
