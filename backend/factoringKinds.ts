import { uniq } from 'lodash-es';
import type { Store } from './contract';

const LEASE = 'lease';

/** The kinds of factoring for which a customer has limits in force. */
export const factoringOf = (store: Store, custId: string): string[] =>
  uniq(
    store
      .all('limit_credit_info_res')
      .filter(({ content }) => content.formData.custId === custId)
      .flatMap(({ content }) => [content.formData.businessType ?? []].flat().map(String)),
  )
    .filter((kind) => kind !== LEASE)
    .sort();
