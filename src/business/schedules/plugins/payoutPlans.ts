/** The days of a plan of payouts, those of the lease that follow from it, and the next rent that is due. */
import { dayOf, getMaxDayOfMonth } from '@/core/dateUtil';
import type { FormValues } from '@/core/documents';
import { addAmounts, multiply, readAmount, subtractAmounts, sumOf } from '@/core/money';
import { isEmptyValue, listIn, orEmpty } from '@/core/values';
import { changeDocument } from '@/engine/rules/changeDocument';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { later } from '@/forms/plugins/computedDates';
import { earliest } from '@/forms/plugins/dates';

/** The kind of rent rows that an adjustment has made. */
const ADJUSTED = '-3';

/**
 * Both rules on the next rent choose it here, so the day shown and the repayment filled in belong
 * to the same row.
 */
function nextUnpaid({ rentList, rentType, adjustDate }: FormValues): FormValues | undefined {
  const unpaid = listIn(rentList).filter(({ payStatus }) => String(payStatus) === '0');
  // For an adjustment with a date, the day alone decides, and no match gives undefined. Otherwise
  // the first unpaid row that isn't an adjustment is taken, so the order of the list counts.
  return String(rentType) === ADJUSTED && adjustDate
    ? unpaid.find(({ advPayDate }) => dayOf(advPayDate) === dayOf(adjustDate))
    : unpaid.find((row) => String(row.rentType) !== ADJUSTED);
}

/** Assets, and what is paid for them at the start: its amount and its share. */
function zeroRentOf({ leaseType, assetsAmount, zeroRent, zeroRentRate }: FormValues, granted: number) {
  // With this lease type the assets equal what is granted, and rent and rate stay as they are in
  // the form.
  if (leaseType === '0') return { assets: granted, rent: zeroRent, rate: zeroRentRate };
  // Leaves all three values undefined, so an empty amount isn't treated as 0 and raised to the sum
  // granted.
  if (isEmptyValue(assetsAmount)) return {};
  const assets = readAmount(assetsAmount);
  // Assets can't be worth less than what is granted: they are raised to it, and nothing is left to
  // pay at the start.
  if (assets < granted) return { assets: granted, rent: 0, rate: 0 };
  const rent = subtractAmounts(assets, granted);
  // Assets of 1200000 with 1000000 granted leave a rent of 200000, a rate of about 16.67 percent.
  return { assets: orEmpty(assets), rent: orEmpty(rent), rate: orEmpty(multiply(rent / assets, 100)) };
}

/** The same day some months later, on the day of the month on which rent is due. */
function firstRentDay(first: string, { preRentPeriod, repaymentDate }: FormValues): string {
  const month = later(first, preRentPeriod, 'months');
  // Keeps the day inside the month. From 2024-02-20 two months lead to 2024-04-20, and a repayment
  // day of 31 becomes 30, so the result is 2024-04-30.
  const day = Math.min(readAmount(repaymentDate), getMaxDayOfMonth(month));
  // The first eight characters are year and month with their hyphens, so the day must be padded to
  // two digits.
  return `${month.slice(0, 8)}${String(day).padStart(2, '0')}`;
}

export const linkCalc: Rules['linkCalc'] = {
  getNextAdvPayDate: ({ formData }) => {
    const next = nextUnpaid(formData);
    return next && dayOf(next.advPayDate);
  },

  /** The repayment that is being recorded, filled from the rent that is due next. */
  dateRangeProcessor({ formData }) {
    const next = nextUnpaid(formData);
    if (!next) return undefined;
    // Only the first repayment is filled, and the answer holds just that row.
    const [first] = listIn(formData.realRepayment);
    // The defaults stand in for undefined only; a null goes on as it is.
    const { principal = 0, interest = 0, chargeAmount = 0, compensation = 0 } = next;
    // The other fields of the row, such as its id, are kept. A day already recorded wins over the
    // day the rent is due.
    return [
      {
        ...first,
        realPayDate: dayOf(first?.realPayDate) || dayOf(next.advPayDate) || null,
        realPayAmount: principal,
        Inprincipal: interest,
        Incost: chargeAmount,
        Incompensation: compensation,
        realPayMoney: addAmounts(principal, interest, chargeAmount, compensation),
      },
    ];
  },

  setFirstGrantPayDate(call) {
    const { startDate, grantPlan, grantPlan2 } = call.formData;
    const [[first, ...rest], [first2, ...rest2]] = [listIn(grantPlan), listIn(grantPlan2)];
    const payDate = dayOf(startDate);
    // Both plans need a first row and the start date must be set, otherwise neither is changed.
    // This keeps the two first days equal and a cleared start date from wiping them.
    if (!first || !first2 || !payDate) return;
    void changeDocument(call, 'setFirstGrantPayDate', 0, () => ({
      grantPlan: [{ ...first, payDate }, ...rest],
      grantPlan2: [{ ...first2, payDate }, ...rest2],
    }));
  },

  /** Stands in the rows of the second plan: all but the edited one follow the first plan. */
  syncGrantPlanPayDates(call) {
    const { retsn, payDate } = call.formData;
    // The form of this rule is a single row, so both plans are read from the data handed to the
    // callback.
    return changeDocument(call, 'syncGrantPlanPayDates', 0, ({ grantPlan, grantPlan2 }) => {
      const [plan, followers] = [listIn(grantPlan), listIn(grantPlan2)];
      if (!plan.length || !followers.length) return undefined;
      // The edited row is found by retsn, the others follow by position, and a row beyond the end
      // of the first plan keeps its own day. The check for an empty retsn stops rows that have
      // none from all matching each other.
      const dateOf = (row: FormValues, at: number) =>
        !isEmptyValue(retsn) && row.retsn === retsn ? dayOf(payDate) : (plan[at] ?? row).payDate;
      return { grantPlan2: followers.map((row, at) => ({ ...row, payDate: dateOf(row, at) })) };
    });
  },

  calLeaseEndFromGrantPlan({ formData: { grantPlan, leasePeriod } }) {
    if (!listIn(grantPlan).length) return [];
    // Counts from the earliest payout, whatever the order of the rows.
    return [later(earliest(grantPlan, 'payDate'), leasePeriod, 'months')];
  },

  calGrantPlanDates({ params, formData }) {
    const { grantPlan, leaseType, payTag, repaymentDate, preRentPeriod, leasePeriod } = formData;
    if (!listIn(grantPlan).length) return [];
    const first = earliest(grantPlan, 'payDate');
    // If the plan itself changed, its earliest day is the day paid out; otherwise the firstPutDate
    // of the form holds.
    const paidOut = (params as { current?: string }).current === 'grantPlan' ? first : dayOf(formData.firstPutDate);
    const granted = sumOf(listIn(grantPlan), 'payAmount');
    const { assets, rent, rate } = zeroRentOf(formData, granted);
    // The start moves to a later rent day only when all of these hold. Otherwise the lease starts
    // with the earliest payout.
    const isLater = leaseType === '1' && payTag === '0' && first && repaymentDate && readAmount(preRentPeriod) > 0;
    const start = isLater ? firstRentDay(first, formData) : first;
    // The order of the seven values is fixed. The end counts from the day paid out, not from the
    // start, so a later start doesn't move it.
    return [start, paidOut, later(paidOut, leasePeriod, 'months'), assets, orEmpty(granted), rate, rent];
  },
};

/**
 * Only the value grantPlan is compared in the rule; the empty choice, like any other value, makes
 * it read firstPutDate.
 */
export const settings: RuleSettings = {
  linkCalc: {
    calGrantPlanDates: {
      'params.current': {
        kind: 'choice',
        label: ['变化的字段', 'What changed'],
        choices: [
          ['grantPlan', '放款计划', 'The plan of payouts'],
          ['', '其他字段', 'Another field'],
        ],
      },
    },
  },
};

export const titles: RuleTitles = {
  linkCalc: {
    getNextAdvPayDate: ['下一预付日', 'Next advance payment'],
    dateRangeProcessor: ['带出下一期租金', 'Rent that is due next'],
    setFirstGrantPayDate: ['首次放款日', 'First payout'],
    syncGrantPlanPayDates: ['同步放款计划日期', 'Days of the payout plans kept alike'],
    calLeaseEndFromGrantPlan: ['按放款计划得租期结束日', 'End of the lease by the payouts'],
    calGrantPlanDates: ['放款计划日期', 'Days of the payout plan'],
  },
};
