import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { pick } from 'lodash-es';

/** The limits for which somebody stands in. */
export const query: StoredQuery = (_, { store }) =>
  store
    .all('limit_credit_info_res')
    .filter(({ content }) => (content.formData.guarantees as unknown[] | undefined)?.length)
    .map(({ id, uniqueId, content: { formData } }) => ({
      id,
      uniqueId,
      custEnName: englishNameOf(store, formData.custId),
      ...pick(formData, ['limitCode', 'custName', 'totalLimitAmount', 'reportApproveDate']),
    }));
