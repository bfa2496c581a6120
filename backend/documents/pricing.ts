/** What offers to customers say of their schedule. */
import { isRent } from '@/business/pricing/schedules';
import { formatAmount } from '@/core/money';
import type { Documents } from '../office/documents';
import { scheduleDocumentOf } from '../rents/documents';

/**
 * Without a schedule the list is empty rather than an error. Cells that aren't rents are left out,
 * and the four amounts become text here, so a template can print them but not calculate with them.
 */
const rents: Documents[string][string] = ({ record, call }) => {
  const schedule = scheduleDocumentOf(call.internals.store, record.id)?.content.rentSchedule;
  return (schedule?.rentCells ?? [])
    .filter(isRent)
    .map(({ term, payDate, currentRent, principal, interest, remainingPrincipal }) => ({
      term,
      payDate,
      currentRent: formatAmount(currentRent),
      principal: formatAmount(principal),
      interest: formatAmount(interest),
      remainingPrincipal: formatAmount(remainingPrincipal),
    }));
};

/**
 * Both documents show the same rows, so a change to `rents` affects both.
 */
export const documents: Documents = { pricingProposal: { rents }, repaymentPlanChange: { rents } };
