/** The periods that were paid back, on their days. */
import { idOf, released } from '@backend/story/records';
import { isRent } from '@/business/schedules/records';
import { scheduleAt, withdrawals } from './parts/borrowing';

/**
 * Takes the repaid periods from the computed schedule, so interest and totals agree with the plan.
 * They count as paid in full on the due day.
 */
export const examples = (today: Date) =>
  withdrawals.flatMap((withdrawal) => {
    const { id: withdrawalId, plan, repaid } = withdrawal;
    // Rows that are not rents go first, or they would use up places in the slice.
    const periods = scheduleAt(today, withdrawal).rentSchedule.rentCell.filter(isRent).slice(0, repaid);
    return periods.map(({ term, payDate, principal, interest, currentRent }, at) => {
      const formData = {
        withdrawalId,
        planPayDate: payDate,
        repaymentType: '3',
        planPayPrincipal: principal,
        planPayInterest: interest,
        planPayAmount: currentRent,
        realPayPrincipal: principal,
        realPayInterest: interest,
        realRepayment: [{ id: '0', realPayDate: payDate, realPayAmount: currentRent }],
      };
      // The release day comes from the plan at the same index: for withdrawal1, days -230 and -50.
      return released(`${idOf('repayment', withdrawalId)}term${term}`, formData, {
        by: 'wangqiang',
        on: plan[at]?.[0],
        schemaUniqueCode: 'financingRepaymentApply',
      });
    });
  });
