import type { Store } from '@backend/server/contract';
import { allBy } from '@backend/store/finding';
import { uniq } from 'lodash-es';

const LEASE = 'lease';

const byCustomer = allBy(({ content }) => content.formData.custId);

/** The kinds of factoring for which a customer has limits in force. */
export const factoringOf = (store: Store, custId: string): string[] =>
  uniq(
    byCustomer(store.all('limit_credit_info_res'), custId).flatMap(({ content }) =>
      [content.formData.businessType ?? []].flat().map(String),
    ),
  )
    .filter((kind) => kind !== LEASE)
    .sort();
