import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { orderBy } from 'lodash-es';
import { amountsAskedFor, flowsOf } from '../limitLife';
import { stateOf } from '../limitReports';

/** The applications for credit with what they ask for, the newest first. */
export const query: StoredQuery = (_, call) =>
  orderBy(call.store.all('limit_credit_apply'), 'createdTime', 'desc').map(
    ({ id, createdTime = '', content: { formData } }) => {
      const { custId, custName, limitType, term, purpose, totalCreditAmount } = formData;
      const [flow] = flowsOf(call.store, id);
      // What was granted stays with the application; until then its limits tell.
      const applyAmount =
        totalCreditAmount ?? flow?.content.formData.applyAmtTotal ?? amountsAskedFor(call.store, { applyId: id })[0];
      return {
        id,
        uniqueId: id,
        custName,
        custEnglishName: englishNameOf(call.store, custId),
        limitType,
        term,
        purpose,
        applyAmount,
        applyDate: createdTime.slice(0, 10),
        stateName: stateOf(call, flow),
      };
    },
  );
