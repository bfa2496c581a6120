/** What becomes of a schedule when its customer pays back early, or gets more time. */
import { dropWhile, max, partition } from 'lodash-es';
import type { PaidParts } from '@/business/receipts/receivables';
import { COMPENSATION, isOwed, isRent, PAY_STATUS, RENT_TYPE, type RentCell, ROW } from '@/business/schedules/records';
import type { Settlement } from '@/business/schedules/settlement';
import { dayOf, getMonthLastDay } from '@/core/dateUtil';
import { addAmounts, readAmount, roundTo, subtractAmounts, sumOf } from '@/core/money';
import { daysBetween } from './periods';
import { ScheduleProblem } from './plan';

const isOpen = ({ rentType, payStatus, ...cell }: RentCell): boolean =>
  isRent(cell) && rentType !== RENT_TYPE.preRent && payStatus !== PAY_STATUS.paid;

/** Nobody is late with what wasn't owed before it was decided on. */
const dueOn = (agreed: string, decidedOn = ''): string => (agreed < decidedOn ? decidedOn : agreed);

const sumOfParts = ({ principal, interest }: PaidParts): number => addAmounts(principal, interest);

/**
 * One payment takes the place of all terms after its month. What it exceeds their principal by is interest. Terms for which
 * money came in end with what was paid; interest that was paid there beyond the plan is taken off this payment's.
 */
export function prepaid(
  cells: readonly RentCell[],
  date: unknown,
  amount: unknown,
  paidOn: (id: string | undefined) => PaidParts,
  decidedOn?: string,
): RentCell[] {
  const agreed = demandDay(date, cells);
  const payDate = dueOn(agreed, decidedOn);
  const monthEnd = getMonthLastDay(agreed);
  const isReplaced = (cell: RentCell) => isOpen(cell) && String(cell.payDate) > monthEnd;
  const replaced = cells.filter(isReplaced);
  const [paid, open] = partition(replaced, ({ id }) => sumOfParts(paidOn(id)) > 0);
  const [first] = replaced;
  if (!first) throw new ScheduleProblem('该月之后没有未还的期次 / No terms are open after that month');
  const ended = paid.map((cell) => {
    const parts = paidOn(cell.id);
    return { ...cell, ...parts, payDate, currentRent: sumOfParts(parts), payStatus: PAY_STATUS.paid };
  });
  const left = subtractAmounts(sumOf(replaced, 'principal'), sumOf(ended, 'principal'));
  const paidBack = readAmount(amount);
  if (paidBack !== roundTo(paidBack)) {
    throw new ScheduleProblem('提前还款金额不正确 / The amount that is paid back early isn’t right');
  }
  // Where something came in for each of them, there is a rent more.
  const [{ id, term, rentType } = { ...first, id: newIdAmong(cells, `${first.id}rest`) }] = open;
  const whole: RentCell = {
    ...{ id, term, rentType, payStatus: PAY_STATUS.open, payDate },
    ...{ currentRent: paidBack, principal: left, interest: subtractAmounts(paidBack, left) },
  };
  const rest = cells.filter((cell) => !isReplaced(cell) && cell.term !== ROW.total);
  const isEarlier = (cell: RentCell) => !isRent(cell) || String(cell.payDate) <= payDate;
  return numbered([...rest.filter(isEarlier), ...ended, whole, ...rest.filter((cell) => !isEarlier(cell))]);
}

/** A loan can be paid back early more than once. */
const newIdAmong = (cells: readonly RentCell[], id: string): string =>
  cells.some((cell) => cell.id === id) ? newIdAmong(cells, `${id}rest`) : id;

/** Terms count on in the order in which they fall due, each with what is left after it. */
function numbered(cells: readonly RentCell[]): RentCell[] {
  let owed = sumOf(cells.filter(isRent), 'principal');
  let terms = 0;
  return cells.map((cell) => {
    if (!isRent(cell)) return cell;
    owed = subtractAmounts(owed, cell.principal);
    const term = cell.rentType === RENT_TYPE.preRent ? cell.term : ++terms;
    return { ...cell, term, remainingPrincipal: owed };
  });
}

/** The loan ends with its next rent: all that is left of it falls due that day, with the interest until then and a compensation. */
export function settled(cells: readonly RentCell[], settlement: Settlement, decidedOn?: string): RentCell[] {
  const { collectedDate = '', earlyInterest = 0, penalty } = settlement;
  const agreed = dayOf(settlement.endDate);
  const payDate = dueOn(agreed, decidedOn);
  const [next, ...later] = dropWhile(cells.filter(isOpen), (cell) => !isOwed(cell));
  if (!next) throw new ScheduleProblem('没有未还的期次 / No terms are open');
  const principal = sumOf([next, ...later], 'principal');
  const whole = {
    ...next,
    payDate,
    interestDays: daysBetween(collectedDate, agreed),
    ...{ principal, interest: earlyInterest, currentRent: addAmounts(principal, earlyInterest), remainingPrincipal: 0 },
  };
  const rest = cells.filter((cell) => !later.includes(cell) && cell.term !== ROW.total);
  const fee = { term: ROW.charge, payDate, chargeType: COMPENSATION, chargeAmount: penalty };
  return [...rest.map((cell) => (cell === next ? whole : cell)), ...(penalty ? [fee] : [])];
}

/** A day that there is, on or after the payout. */
function demandDay(date: unknown, cells: readonly RentCell[]): string {
  const day = dayOf(date);
  const paidOut = String(cells[0]?.payDate);
  if (day && day >= paidOut) return day;
  throw new ScheduleProblem(`日期不能早于放款日${paidOut} / The day can’t be before the payout on ${paidOut}`);
}

/** The last rent that is open falls due on a later day, after those that were paid ahead. */
export function extended(cells: readonly RentCell[], date: unknown): RentCell[] {
  const payDate = demandDay(date, cells);
  const last = cells.findLast(isOpen);
  if (!last) throw new ScheduleProblem('没有未还的期次 / No terms are open');
  // A later term may have been paid ahead.
  const lastDay = max(cells.map(({ term, payDate }) => (term === ROW.total ? '' : payDate))) ?? '';
  if (lastDay >= payDate) {
    throw new ScheduleProblem(
      `展期后到期日应晚于还款计划的最后支付日${lastDay}！ / An extended loan must end after ${lastDay}, the last pay day of its schedule!`,
    );
  }
  const others = cells.filter((cell) => cell !== last && cell.term !== ROW.total);
  return numbered([...others, { ...last, payDate }]);
}
