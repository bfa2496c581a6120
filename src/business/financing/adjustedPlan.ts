/** A schedule of the firm's own financing whose rows are changed by hand. */
import type { RentCell } from '@/business/schedules/records';
import { dayOf, getDateDiff } from '@/core/dateUtil';
import { addAmounts, readAmount, subtractAmounts } from '@/core/money';
import { faultsIn, OF_CONTRACT, type Said } from './planFaults';
import type { FinancingContract } from './records';

/** The day on which the money came stands before the periods. */
export const LOAN_DAY = -1;
const isPeriod = ({ term }: RentCell): boolean => term > 0;

const amountIn = (value: unknown): number => readAmount(value || 0);

/** The rows with all that follows from their days and amounts; sums and labels of the view are left out. */
export function reckoned(rows: readonly RentCell[], { financingAmount, startDate }: FinancingContract): RentCell[] {
  const first: RentCell = {
    term: LOAN_DAY,
    payDate: dayOf(startDate),
    remainingPrincipal: amountIn(financingAmount),
  };
  let before = first;
  const rents = rows.filter(isPeriod).map((row, at): RentCell => {
    const payDate = dayOf(row.payDate);
    const [principal, interest] = [amountIn(row.principal), amountIn(row.interest)];
    before = {
      ...row,
      term: at + 1,
      payDate,
      principal,
      interest,
      currentRent: addAmounts(principal, interest),
      remainingPrincipal: subtractAmounts(before.remainingPrincipal, principal),
      interestDays: payDate && before.payDate ? Number(getDateDiff('days', before.payDate, payDate)) : 0,
    };
    return before;
  });
  return [first, ...rents];
}

/** Why the changed rows can't stand. */
export function faultOfRows(rows: readonly RentCell[], contract: FinancingContract): Said | undefined {
  const rents = rows.filter(isPeriod);
  const isWrong = (value: unknown) => !(amountIn(value) >= 0);
  if (!rents.length) return ['请维护还本付息表!', 'The schedule has no rows!'];
  if (rents.some(({ principal, interest }) => isWrong(principal) || isWrong(interest))) {
    return ['本金和利息不能小于零', 'Principal and interest can’t be below zero'];
  }
  const planned = rents.map(({ payDate, principal }) => ({ payDate, agreedPrincipal: amountIn(principal) }));
  return faultsIn(contract, planned, OF_CONTRACT)[0];
}
