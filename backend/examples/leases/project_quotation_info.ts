/*
 * Turns each project quotation of the story into a project's record, with the customer's names
 * looked up by `custId`.
 */
import { englishOf, nameOf } from '../../story/customers';
import { projectQuotations } from '../../story/quotations';
import { asItsProject } from './parts/leases';

export const examples = projectQuotations.map((quotation) => {
  const { custId, terms, isDirect } = quotation;
  // `terms` is spread last, so a term named like a field above it would replace that field.
  return asItsProject('projectQuotation', quotation, {
    custId,
    custName: nameOf(custId),
    custEnglishName: englishOf(custId),
    businessType: ['lease'],
    leaseType: isDirect ? '0' : '1',
    ...terms,
  });
});
