/*
 * Offers the released quotations of one project that can still be picked for a loan, with the
 * names of their leased things joined into one text. Without a project the list is empty.
 */
import { LESSEES } from '@backend/business/schedules/lessees';
import type { StoredQuery } from '@backend/server/contract';
import { releasedOf } from '@backend/store/versions';
import { pick } from 'lodash-es';

const SHOWN = ['custName', 'principal', 'leasePeriodStr', 'annualInterestRate'];

/** The approved lessees of a project for whom nobody has asked for a loan yet. */
export const query: StoredQuery = ({ 'props.refData.projectUniqueId': project }, { store }) => {
  // Loans are read here without `releasedOf`, so one that is not approved yet also takes its
  // lessee off the list. The rule for saving loans looks at the same collection in the same way.
  const lent = new Set(store.all(LESSEES.loans).map(({ content }) => content.formData.projectQuotationUniqueId));
  const leases = store.all(releasedOf(LESSEES.leases));
  const leasedBy = (id: string) =>
    leases
      .filter(({ content }) => content.formData.projectQuotationUniqueId === id)
      .map(({ content }) => content.formData.leasesName)
      .join('、');
  return store
    .all(releasedOf(LESSEES.quotations))
    .filter(({ id, content }) => project && content.formData.projectUniqueId === project && !lent.has(id))
    .map(({ id, content }) => ({ id, uniqueId: id, ...pick(content.formData, SHOWN), leasesName: leasedBy(id) }));
};
