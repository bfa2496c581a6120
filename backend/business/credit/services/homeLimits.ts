/** What the customers of a user can still draw, as the home page tells it. */
import { few } from '@backend/home/few';
import { watchedBy } from '@backend/home/watched';
import type { Routes } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { orderBy } from 'lodash-es';
import { sumOf } from '@/core/money';
import type { Few, LimitRow, LimitTotals } from '@/home/panels/table';
import { isValid } from '../validity';

export const callers = 'everybody';

export const routes: Routes = {
  /** Those of which most can still be drawn come first. */
  'GET /api/archive/home/limits': (call): Few<LimitRow> & { totals: LimitTotals } => {
    // Made once for the call and then asked about the customer of each limit.
    const isWatched = watchedBy(call);
    // A limit has to be valid at this moment and its customer watched. Amounts that are missing
    // become 0 here, so that the order and the sums below work on numbers.
    const limits = call.store
      .all('limit_credit_info_res')
      .filter((limit) => isValid(limit, call.now()) && isWatched(limit.content.formData.custId))
      .map(({ id, content: { formData } }) => ({
        id,
        applyId: formData.applyId ?? '',
        custName: String(formData.custName),
        custEnglishName: englishNameOf(call.store, formData.custId),
        limitCode: String(formData.limitCode),
        totalLimitAmount: formData.totalLimitAmount ?? 0,
        usedAmount: formData.usedAmount ?? 0,
        availableAmount: formData.availableAmount ?? 0,
      }));
    // The totals are summed over all the limits gathered above, not over what few returns, so they
    // don't depend on how many rows are shown. Where equally much is left, the limit code decides,
    // which keeps the order steady between calls.
    return {
      ...few(orderBy(limits, ['availableAmount', 'limitCode'], ['desc', 'asc'])),
      totals: {
        totalLimitAmount: sumOf(limits, 'totalLimitAmount'),
        usedAmount: sumOf(limits, 'usedAmount'),
        availableAmount: sumOf(limits, 'availableAmount'),
      },
    };
  },
};
