import { pick } from 'lodash-es';
import type { StoredQuery } from '../../contract';
import { LESSEES } from '../../rents/lessees';
import { releasedOf } from '../../versions';

const SHOWN = ['custName', 'principal', 'leasePeriodStr', 'annualInterestRate', 'leasesName'];

/** The approved lessees of a project for whom nobody has asked for a loan yet. */
export const query: StoredQuery = ({ 'props.refData.projectUniqueId': project }, { store }) => {
  const lent = new Set(store.all(LESSEES.loans).map(({ content }) => content.formData.projectQuotationUniqueId));
  return store
    .all(releasedOf(LESSEES.quotations))
    .filter(({ id, content }) => project && content.formData.projectUniqueId === project && !lent.has(id))
    .map(({ id, content }) => ({ id, uniqueId: id, ...pick(content.formData, SHOWN) }));
};
