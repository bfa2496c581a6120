/** What a schedule is made from, read from the fields of a quotation, a contract or a loan. */
import { isDay } from '@backend/server/calls';
import {
  type AgreedRow,
  ALGORITHM,
  disableAgreedMent,
  disableSegment,
  FREQUENCY,
  type ScheduleTerms,
} from '@/business/schedules/terms';
import { addMonths, dayOf, getDateDiff } from '@/core/dateUtil';
import { readAmount, roundTo } from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';

/** Why no schedule comes of some terms, in both languages. */
export class ScheduleProblem extends Error {}

/** A part of the whole term, in months from the rent start, with its own rate and way of reckoning. */
export interface Part {
  from: number;
  to: number;
  algorithm: string;
  /** Between two rents. */
  months: number;
  rate: number;
  tolerance: number;
  ratio: number;
  agreedPrincipal: number;
  agreedInterest: number;
}

export interface Plan {
  principal: number;
  paidOut: string;
  rentStart: string;
  /** In months. */
  length: number;
  grace: number;
  parts: readonly [Part, ...Part[]];
  agreed: readonly AgreedRow[];
  /** Each agreed row is a term with a pay day of its own. */
  isDated: boolean;
  isInAdvance: boolean;
  isByDays: boolean;
  yearDays: number;
  /** The day of the month on which rents fall due, and interest before the rent starts. */
  payDay?: number;
  preRentDay?: number;
}

const numberIn = (value: unknown): number => (isEmptyValue(value) ? 0 : readAmount(value));

export function planOf(terms: ScheduleTerms): Plan {
  const principal = roundTo(terms.principal || 0);
  const paidOut = dayOf(terms.startDate);
  if (!(principal > 0)) throw new ScheduleProblem('请填写融资金额 / The amount is missing');
  if (!paidOut) throw new ScheduleProblem('请填写放款日 / The day of the payout is missing');
  // After the year 9999 a rent would be late before it fell due.
  if (!isDay(paidOut)) throw new ScheduleProblem(`放款日${paidOut}有误 / The payout can’t be on ${paidOut}`);
  const rentStart = dayOf(terms.onHireStartDate) || addMonths(paidOut, numberIn(terms.preRentPeriod));
  if (rentStart < paidOut) throw new ScheduleProblem('起租日不能早于放款日 / The rent can’t start before the payout');
  const isOnAgreedDays = String(terms.rentalFrequency) === FREQUENCY.agreedDays;
  if (isOnAgreedDays && disableAgreedMent(terms) && disableSegment(terms)) {
    throw new ScheduleProblem(
      '此租金计算方式不能约定支付日 / Rents that are reckoned like this can’t fall due on agreed days',
    );
  }
  const agreed = disableAgreedMent(terms) ? [] : listIn<AgreedRow>(terms.agreedRepayMent);
  const isDated = isOnAgreedDays && !disableAgreedMent(terms);
  // Without them the whole principal would fall due with the last rent.
  if (!disableAgreedMent(terms) && !agreed.length) throw new ScheduleProblem(NOTHING_AGREED);
  if (isDated) demandDays(agreed, rentStart);
  const length = numberIn(terms.leasePeriod);
  if (!(isDated || length > 0)) throw new ScheduleProblem('请填写租赁期限 / The term is missing');
  const payDay = numberIn(terms.repaymentDate) || undefined;
  const parts = partsOf(terms, length, isDated);
  demandFew(isDated ? agreed.length : length / Math.min(...parts.map(({ months }) => months)));
  demandFew(parts.length);
  demandFew(Number(getDateDiff('months', paidOut, rentStart)));
  return {
    principal,
    paidOut,
    rentStart,
    length,
    grace: numberIn(terms.gracePeriod),
    parts,
    agreed,
    isDated,
    isInAdvance: String(terms.payTag) === '1' || String(terms.algTemplate) === ALGORITHM.agreedRentsInAdvance,
    isByDays: String(terms.chargeInterestType) === '0',
    yearDays: numberIn(terms.yearCountDays) || 360,
    // A rent that starts on a day of its own falls due on that day of the month.
    payDay: terms.onHireStartDate ? undefined : payDay,
    preRentDay: payDay,
  };
}

/** A hundred years of months: a slip in the number would keep the server busy for everybody. */
const MOST = 1200;

function demandFew(terms: number): void {
  if (!(terms <= MOST)) throw new ScheduleProblem(`期次不能超过${MOST}期 / There can’t be more than ${MOST} terms`);
}

const NOTHING_AGREED = '请先维护约定还款明细! / There are no agreed repayments yet!';

function demandDays(agreed: readonly AgreedRow[], start: string): void {
  let before = start;
  for (const { payDate } of agreed) {
    if (!payDate) throw new ScheduleProblem('请输入每期还款日 / Each term needs its pay day');
    if (payDate < before) {
      throw new ScheduleProblem(
        `约定的支付日${payDate}早于${before} / The agreed pay day ${payDate} is before ${before}`,
      );
    }
    before = payDate;
  }
}

function partsOf(terms: ScheduleTerms, length: number, isDated: boolean): [Part, ...Part[]] {
  const segments = disableSegment(terms) ? [] : listIn<ScheduleTerms>(terms.algorithmItemInfo);
  if (!disableSegment(terms) && !segments.length) {
    throw new ScheduleProblem('请先维护灵活报价信息! / There are no segments yet!');
  }
  let from = 0;
  const parts = (segments.length ? segments : [{ ...terms, leasePeriod: length }]).map((one) => {
    const part = partOf(one, terms, from);
    from = part.to;
    return part;
  });
  if (
    !isDated &&
    parts.some(({ from, to, months }) => !(to > from && Number.isInteger(to) && Number.isInteger(months)))
  ) {
    throw new ScheduleProblem('租期与租金收取频次应为整月 / Terms and rent frequencies are whole months');
  }
  if (!isDated && from !== length) {
    throw new ScheduleProblem(
      `各段租期之和[${from}]不等于总期限[${length}] / The segments [${from}] don’t add up to the whole term [${length}]`,
    );
  }
  if (!isDated && segments.length && parts.some(({ from, to, months }) => (to - from) % months)) {
    throw new ScheduleProblem(
      '每段租期应是租金收取频次的整倍数! / The term of each segment must be a whole multiple of its rent frequency!',
    );
  }
  return parts as [Part, ...Part[]];
}

const KNOWN: readonly string[] = Object.values(ALGORITHM).filter(
  (code) => code !== ALGORITHM.imported && code !== ALGORITHM.segments,
);

function partOf(
  own: ScheduleTerms & { agreedPrincipal?: number; agreedInterest?: number },
  whole: ScheduleTerms,
  from: number,
): Part {
  const frequency = String(own.rentalFrequency ?? whole.rentalFrequency);
  const chosen = String(own.algTemplate ?? whole.algTemplate);
  // A single rent leaves nothing to divide into segments.
  const isWhole = frequency === FREQUENCY.once && chosen === ALGORITHM.segments;
  const algorithm = isWhole ? ALGORITHM.principalAtEnd : chosen;
  if (algorithm === ALGORITHM.imported)
    throw new ScheduleProblem('请导入租金表 / Please import the schedule from a workbook');
  if (!KNOWN.includes(algorithm))
    throw new ScheduleProblem('请选择租金计算方式 / Please choose how rents are reckoned');
  const length = numberIn(own.leasePeriod);
  const months = frequency === FREQUENCY.once || frequency === FREQUENCY.agreedDays ? length : readAmount(frequency);
  const rate = numberIn(own.annualInterestRate ?? whole.annualInterestRate);
  const isRatio = algorithm === ALGORITHM.risingByRatio || algorithm === ALGORITHM.fallingByRatio;
  const ratio = numberIn(own.commonRatio);
  if (isRatio && !(ratio > 0)) throw new ScheduleProblem('请填写公比 / The common ratio is missing');
  if (!(rate >= 0)) throw new ScheduleProblem('请填写年利率 / The interest rate is missing');
  return {
    from,
    to: from + length,
    algorithm,
    months: months > 0 ? months : length,
    rate,
    tolerance: numberIn(own.tolerance),
    ratio,
    agreedPrincipal: numberIn(own.agreedPrincipal),
    agreedInterest: numberIn(own.agreedInterest),
  };
}
