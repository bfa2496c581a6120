/*
 * Turns each project quotation into a document of its project, as terms or as a scheme.
 */
import { englishOf, nameOf } from '@backend/story/customers';
import { projectQuotations } from '@backend/story/quotations';
import { asItsProject } from './parts/leases';

export const examples = projectQuotations.map((quotation) => {
  const { custId, kinds, terms, isLease, isDirect } = quotation;
  // Spreading `false` adds nothing, so `leaseType` is absent unless `isLease` holds.
  return asItsProject(isLease ? 'projectQuotation' : 'projectScheme', quotation, {
    custId,
    custName: nameOf(custId),
    custEnglishName: englishOf(custId),
    businessType: kinds,
    ...(isLease && { leaseType: isDirect ? '0' : '1' }),
    ...terms,
  });
});
