/** What offers to customers say of their schedule. */
import type { Documents } from '@backend/office/documents';
import { unprocessable } from '@backend/server/calls';
import { isRent } from '@/business/schedules/records';
import { formatAmount } from '@/core/money';
import { shownSchedule } from './quotations';

const rents: Documents[string][string] = ({ record, call }) => {
  const { rentCells, outdated } = shownSchedule(call.internals.store, String(record.id));
  // What comes as outdated is itself the message to the user, so a document is refused rather than
  // filled with old figures.
  if (outdated) throw unprocessable(outdated);
  // Rows that are not rents are left out, and the amounts become formatted text.
  return rentCells.filter(isRent).map(({ term, payDate, currentRent, principal, interest, remainingPrincipal }) => ({
    term,
    payDate,
    currentRent: formatAmount(currentRent),
    principal: formatAmount(principal),
    interest: formatAmount(interest),
    remainingPrincipal: formatAmount(remainingPrincipal),
  }));
};

/**
 * Both kinds of document read their rents the same way, from the schedule of their own record.
 */
export const documents: Documents = { pricingProposal: { rents }, repaymentPlanChange: { rents } };
