import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { orderBy } from 'lodash-es';

/** All checks, the newest quarter first. */
export const query: StoredQuery = (_, { store }) =>
  orderBy(
    store.all('after_rent_check_info').map(({ id, uniqueId, status, schemaUniqueCode, createdUserId, content }) => ({
      ...content.formData,
      ...{ id, uniqueId, custEnglishName: englishNameOf(store, content.formData.custId), checker: createdUserId },
      checkKind: schemaUniqueCode === 'afterFactorCheckInfo' ? 'factoring' : 'lease',
      checkState: status === 'RELEASE' ? '1' : '0',
    })),
    ['checkYear', 'checkQuarter'],
    ['desc', 'desc'],
  );
