import type { StoredQuery } from '@backend/server/contract';

/** On which day of the month payments begin: the newest rule that is in force on a day. */
export const query: StoredQuery = ({ currentDate }, { store }) =>
  store
    .all('first_repay_reference')
    .filter(
      ({ content: { formData } }) => formData.state === '1' && String(formData.effectiveDate) <= String(currentDate),
    )
    .toSorted((one, other) =>
      String(other.content.formData.effectiveDate).localeCompare(String(one.content.formData.effectiveDate)),
    )
    .slice(0, 1)
    .map((rule) => ({ ...rule }));
