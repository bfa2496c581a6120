import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { orderBy } from 'lodash-es';
import { amountsAskedFor, flowsOf } from '../limitLife';

/** The applications for credit with what they ask for, the newest first. */
export const query: StoredQuery = (_, { store }) =>
  orderBy(store.all('limit_credit_apply'), 'createdTime', 'desc').map(
    ({ id, createdTime = '', content: { formData } }) => {
      const { custId, custName, limitType, term, purpose, totalCreditAmount } = formData;
      const [flow] = flowsOf(store, id);
      // What was granted stays with the application; until then its limits tell.
      const applyAmount =
        totalCreditAmount ?? flow?.content.formData.applyAmtTotal ?? amountsAskedFor(store, { applyId: id })[0];
      const stateName = flow?.content.flowState === 'R' ? '处理中' : '已完成';
      return {
        id,
        uniqueId: id,
        custName,
        custEnglishName: englishNameOf(store, custId),
        limitType,
        term,
        purpose,
        applyAmount,
        applyDate: createdTime.slice(0, 10),
        stateName,
      };
    },
  );
