import type { StoredQuery } from '@backend/server/contract';
import { releasedOf, withFields } from '@backend/store/versions';
import { uniq } from 'lodash-es';
import { idsIn } from '@/core/values';
import { drawnFor } from '../drawdowns';

/** Factoring projects to sign, with the kinds of business that their limits are for: a contract is for one of them. */
export const query: StoredQuery = (_, { store, internals }) =>
  store.all('projectFacting_basic_info_res').map((project) => {
    const limits = idsIn(project.content.formData.limitId).flatMap(
      (id) => internals.store.find(releasedOf('limit_credit_info'), id) ?? [],
    );
    return withFields(project, { businessType: uniq(limits.flatMap(drawnFor)) });
  });
