/** What offers to customers say of their schedule. */
import type { Documents } from '@backend/office/documents';
import { isRent } from '@/business/schedules/records';
import { formatAmount } from '@/core/money';
import { scheduleDocumentOf } from './storedSchedules';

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

export const documents: Documents = { pricingProposal: { rents }, repaymentPlanChange: { rents } };
