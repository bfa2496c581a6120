/*
 * Lists the valid limits with something left to draw, at least one kind of business and permission
 * for this user. Records come from the store handed to the query, while free amounts and
 * permission are worked out on internals.store. What passes the filters is cut down to a few named
 * fields.
 */
import { freeToDraw } from '@backend/business/credit/limitParts';
import { isValid } from '@backend/business/credit/validity';
import type { StoredQuery } from '@backend/server/contract';
import { drawnFor, mayDrawOn } from '../drawdowns';

export const callers = 'everybody';

/** The limits from which the user can take a drawdown just now. */
export const query: StoredQuery = (_, { store, user, internals, now }) => {
  const sees = { store: internals.store, user };
  return store
    .all('limit_credit_info_res')
    .filter((limit) => isValid(limit, now()) && freeToDraw(internals.store, limit) > 0)
    .filter((limit) => drawnFor(limit).length > 0 && mayDrawOn(limit, sees))
    .map((limit) => {
      const { id, content } = limit;
      const { custName, custEnglishName, limitCode, totalLimitAmount, limitEndDate } = content.formData;
      // Only these fields of the form leave the server.
      const shown = { custName, custEnglishName, limitCode, totalLimitAmount, limitEndDate };
      return {
        id,
        LimitUniqueId: id,
        businessType: drawnFor(limit),
        availableAmount: freeToDraw(internals.store, limit),
        ...shown,
      };
    });
};
