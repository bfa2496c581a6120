/*
 * Lists released checks together with those whose `flowId` is still among the running records; the
 * others drop out.
 */
import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { runningRecords } from '@backend/workflow/records';
import { orderBy } from 'lodash-es';

/** What was checked, and what is being checked, the newest quarter first. */
export const query: StoredQuery = (_, { store, internals }) => {
  const running = new Set(runningRecords(internals.store).map(({ id }) => id));
  const checks = store
    .all('after_rent_check_info')
    .filter(({ status, content }) => status === 'RELEASE' || running.has(String(content.formData.flowId)));
  // The record's own id fields come after the form data and so win over fields of the same name.
  // Year sorts before quarter, both descending.
  return orderBy(
    checks.map(({ id, uniqueId, status, schemaUniqueCode, createdUserId, content }) => ({
      ...content.formData,
      ...{ id, uniqueId, custEnglishName: englishNameOf(store, content.formData.custId), checker: createdUserId },
      checkKind: schemaUniqueCode === 'afterFactorCheckInfo' ? 'factoring' : 'lease',
      checkState: status === 'RELEASE' ? '1' : '0',
    })),
    ['checkYear', 'checkQuarter'],
    ['desc', 'desc'],
  );
};
