/*
 * Turns the funding terms of a deal into rows shaped like those of a rent schedule. The first
 * shows the loan paid out, and each later one a repayment with what is still owed after it.
 */
import { PAY_STATUS, RENT_TYPE, type RentCell, ROW } from '@/business/schedules/records';
import { isFunded, isFundedByPlan } from '@/business/schedules/rentStart';
import type { Funding } from '@/business/schedules/terms';
import { addMonths, dayOf } from '@/core/dateUtil';
import { readAmount, subtractAmounts } from '@/core/money';
import { listIn } from '@/core/values';
import { daysBetween } from './periods';

/** When the firm repays the loan that funds a deal. Only its principal is agreed here. */
export function fundingOf(funding: Funding): RentCell[] {
  // A deal without such a loan gets no rows, not even the one for the loan day.
  if (!isFunded(funding)) return [];
  const amount = readAmount(funding.financeAmount || 0);
  const paidOut = dayOf(funding.financeRetDate);
  const atEnd = { planPayDate: addMonths(paidOut, readAmount(funding.financePeriod || 0)), planPrincipal: amount };
  // Without a plan of its own the loan is repaid in one sum, when its months are over.
  const plan = isFundedByPlan(funding) ? listIn<typeof atEnd>(funding.financialRepayMent) : [atEnd];
  // Both are carried from row to row, so the plan must stand in order of its days.
  let [owed, before] = [amount, paidOut];
  const repayments = plan.map(({ planPayDate, planPrincipal }, at): RentCell => {
    const payDate = dayOf(planPayDate);
    const principal = readAmount(planPrincipal);
    const interestDays = daysBetween(before, payDate);
    // Of 1000, repayments of 400 and 600 leave 600 and then 0.
    owed = subtractAmounts(owed, principal);
    // Moves on only after the days were counted, since they run from the repayment before.
    before = payDate;
    return {
      term: at + 1,
      rentType: RENT_TYPE.rent,
      payStatus: PAY_STATUS.open,
      payDate,
      interestDays,
      currentRent: principal,
      principal,
      interest: 0,
      remainingPrincipal: owed,
    };
  });
  return [{ term: ROW.loanDay, payDate: paidOut, remainingPrincipal: amount }, ...repayments];
}
