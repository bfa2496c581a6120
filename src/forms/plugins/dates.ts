/** Dates and terms that must follow, precede or divide others. Days compare as texts: "YYYY-MM-DD". */
import { addMonths, dayOf } from '@/core/dateUtil';
import dayjs, { type DateLike } from '@/core/dayjs';
import type { FormValues } from '@/core/documents';
import { withoutNoise } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { field } from '@/engine/settings';
import type { QueryListHandle } from '@/lists/contract';

/** Holds for two dates only: a missing one stands in no order. */
function isBefore(one: unknown, other: unknown): boolean {
  // dayOf drops the time of day, so 09:00 and 23:00 on one date are neither before nor after each
  // other.
  const [first, second] = [dayOf(one), dayOf(other)];
  // The empty text sorts before every date, so without these two tests a missing day would count
  // as the earlier one.
  return first !== '' && second !== '' && first < second;
}

/** The earliest day that the rows hold; the empty text when there is none. */
export const earliest = (rows: unknown, field: string): string =>
  ((rows ?? []) as FormValues[])
    .map((row) => dayOf(row[field]))
    .filter(Boolean)
    .sort()[0] ?? '';

/** Nothing is a multiple of a missing unit, or of 0. */
export const isMultipleOf = (value: unknown, unit: unknown) =>
  Number.isInteger(withoutNoise(Number(value) / Number(unit)));

/**
 * A rule without a message gives the empty text, never undefined.
 */
const say = (message: string | undefined) => trStr(message) ?? '';

/** The fields of a search form that hold a period, and whether the list has their values. */
const PERIODS: Record<string, 'list' | 'field'> = {
  withdrawalDate: 'list',
  withdrawalEndDate: 'list',
  capitalPositionForecastDate: 'field',
  capitalPositionForecastEndDate: 'field',
};

/**
 * A validator refuses by answering a text; false and undefined let the value pass. That is why
 * many of them end in a condition joined to a message by &&.
 */
export const validators: Rules['validators'] = {
  // With a contract that starts on 2024-06-10, a value of 2024-06-09 23:00 is refused and the
  // start day itself passes. Without a contract there is nothing to compare.
  loanLeaseDate: ({ value, rule, refData }) =>
    isBefore(value, (refData?.DirectContract as FormValues | undefined)?.startDate) && say(rule.message),

  // The arguments are turned round compared with loanLeaseDate: here the value may not come after
  // the other date.
  prePaymentDateCompare: ({ value, rule, auditFormData }) =>
    isBefore(auditFormData?.content?.formData.nextPayDate, value) && say(rule.message),

  // Equal days are refused too, which isBefore cannot express. An adjustment on 2024-06-10 refuses
  // that day and takes 2024-06-11.
  contractAdjRentValidate({ value, refData }) {
    const [day, adjusted] = [dayOf(value), dayOf(refData?.adjDate)];
    // Both days must be there: any text is >= the empty one, so an empty field would otherwise be
    // refused.
    return (
      Boolean(day && adjusted) &&
      adjusted >= day &&
      trStr('调整后首期结息日应该大于调整日期', 'The first settlement day must be later than the adjustment date')
    );
  },

  contractAdjAdvPayDate({ value, rootFormData: { adjFirstResolutionDay }, refData }) {
    // Without a first settlement day neither limit is checked, not even the one against the
    // adjustment date.
    if (isEmptyValue(adjFirstResolutionDay)) return undefined;
    if (isBefore(value, refData?.adjDate))
      return trStr('首期提前支付日应大于调整日', 'The first early payment day must be later than the adjustment day');
    // The upper limit applies only beside an adjustment date. With a settlement day of 2024-06-20,
    // the value 2024-06-21 is refused.
    return (
      Boolean(dayOf(refData?.adjDate)) &&
      isBefore(adjFirstResolutionDay, value) &&
      trStr(
        '首期提前支付日应小于调整后首期结息日',
        'The first early payment day must be earlier than the first settlement day after the adjustment',
      )
    );
  },

  /** An early settlement lies between the last repayment and the next one. */
  earlyEndDateCompare({ value, rootFormData: { pricipalList, collectedDate } }) {
    if (isBefore(value, collectedDate))
      return (
        trStr('提前结清日期应晚于最后一期还款日！', 'The settlement must be later than the last repayment day: ') +
        dayOf(collectedDate)
      );
    // The status is stored as text in some rows and as a number in others, so it is compared as
    // text.
    const unpaid = ((pricipalList ?? []) as FormValues[]).filter(({ payStatus }) => String(payStatus) === '0');
    // Empty when no row is unpaid; isBefore is then false, and the message with its missing day is
    // never shown.
    const next = earliest(unpaid, 'planCollectDate');
    return (
      isBefore(next, value) &&
      trStr('提前结清日期应早于下期支付日！', 'The settlement must be earlier than the next payment day: ') + next
    );
  },

  /** The first early payment follows the first grant by one rent period at most. */
  validateFirstDate({ value, rootFormData: { grantPlan, rentalFrequency } }) {
    // Grants need not be in order of date; the limits on both sides count from the earliest.
    const first = earliest(grantPlan, 'payDate');
    if (isBefore(value, first))
      return trStr('首期提前支付日应晚于放款日！', 'The first early payment day must be later than the loan day!');
    // The upper limit needs both a grant and a frequency; without either the value passes.
    if (!first || isEmptyValue(rentalFrequency)) return undefined;
    // The frequency serves as a number of months: 2024-03-31 and "3" give 2024-06-30, which is the
    // last day allowed.
    const last = addMonths(first, rentalFrequency as string);
    const isLate = trStr(
      '首期提前支付日应早于等于系统计算首期放款日[',
      'The first early payment day must be on or before the computed first day [',
    );
    // The day stands between two separately translated pieces, so the bracket opened in the first
    // is closed here.
    return isBefore(last, value) && `${isLate}${last}${trStr(']！', ']!')}`;
  },

  /** A term in whole periods of another field, or a period that divides the months between two dates. */
  financingJudgeDivisible({ value, rule, rootFormData }) {
    if (isEmptyValue(value)) return undefined;
    // compareTo takes precedence over the two dates. A value of 12 passes against a field that
    // holds "3"; if that field is missing the division gives NaN, and the value is refused.
    if (rule.compareTo) return !isMultipleOf(value, rootFormData[String(rule.compareTo)]) && say(rule.message);
    const [start, end] = [rootFormData[String(rule.startField)], rootFormData[String(rule.endField)]];
    if (isEmptyValue(start) || isEmptyValue(end)) return undefined;
    // The value is the divisor here, not the number divided. The difference counts whole months
    // only, so 2024-01-31 to 2025-01-30 is 11: a value of 11 passes, while 12 gives a fraction and
    // 0 gives Infinity, and both are refused.
    return !isMultipleOf(dayjs(end as DateLike).diff(start as DateLike, 'month'), value) && say(rule.message);
  },

  validateSpecial({ value, rule, rootFormData: { leasePeriod, rentalFrequency } }) {
    // Applies to the field gracePeriod alone; on any other field the rule lets everything pass.
    if (rule.field !== 'gracePeriod' || isEmptyValue(value)) return undefined;
    // Equal counts are refused as well: 12 grace periods do not fit into 12 periods. Without a
    // lease period this step is left out.
    if (!isEmptyValue(leasePeriod) && Number(leasePeriod) <= Number(value))
      return `${trStr('[宽限期期次]应小于总期数[', 'The grace periods must be fewer than all periods [')}${Number(leasePeriod)}]`;
    // With a frequency of "3" a grace period of 3 passes and 4 is refused. A missing frequency
    // refuses too, as nothing is a multiple of it.
    return (
      !isMultipleOf(value, rentalFrequency) &&
      trStr('宽限期不是租金收取频次的整倍数', 'The grace period is not a whole multiple of the rent frequency')
    );
  },

  async contractAjustDate({ value, rootFormData: { loanNums } }, { strict }) {
    // Only the first of the loan numbers decides which lease is looked up.
    const loanUniqueId = (loanNums as unknown[] | undefined)?.[0];
    // An empty value must leave here: as an empty text it would satisfy the >= below even without
    // a lease, and be refused.
    if (isEmptyValue(value) || isEmptyValue(loanUniqueId)) return undefined;
    const place = { serviceName: 'contract', collectionName: 'contract_startingRent_info_res' };
    const [lease] = await strict.getDocuments({ ...place, condition: { loanUniqueId } });
    // Without a lease this is the empty text, which is less than any day, so the value passes.
    const start = dayOf(lease?.content.formData.onHireStartDate);
    return (
      start >= dayOf(value) &&
      trStr('合同调整日期需要大于起租日', 'The adjustment date must be later than the start of the lease')
    );
  },

  /** A new rate starts after the newest one of its type. */
  async shiborRateAdd({ value, rootFormData: { rateType }, refData }, { strict }) {
    // Only new rates are checked. A stored one could be the newest of its type itself, and would
    // then be refused for its own date.
    const isStored = refData?.id || refData?._rootComponent?.state.id;
    if (isStored || isEmptyValue(value) || isEmptyValue(rateType)) return undefined;
    const place = { serviceName: 'archive', collectionName: 'pm_shibor_rate' };
    const [newest] = await strict.getDocumentsBySqlCodeAndNotPage<{ startDate?: string }>(
      storedQuery(place, 'ShiborRate-byType', { rateType }),
    );
    // The same day is refused as well. Without an earlier rate the left side is empty and the
    // value passes.
    return (
      dayOf(newest?.startDate) >= dayOf(value) &&
      trStr('输入时间不能小于上次数据更新时间', 'The date must be later than the last update of the data')
    );
  },

  /** Knows the periods of some search forms, and refuses every other field. */
  isNotEmpty({ value, rule, refData }) {
    const list = refData?._rootQueryListComponent as QueryListHandle | undefined;
    const place = PERIODS[rule.field];
    // A "list" period is read from the search form of the list, not from the value, so it is
    // refused when the list has none. A "field" period is tested by its own day. For a field
    // outside PERIODS the result is undefined, which counts as empty.
    const tested = place === 'list' ? list?.queryFormData[rule.field] : place && dayOf(value);
    return isEmptyValue(tested) && say(rule.message);
  },
};

export const linkCalc: Rules['linkCalc'] = {
  // Only warns: it answers nothing, whatever the dates are. The form fields are found through the
  // names in params.
  checkStartBeforeEnd({ params, formData }, { message }) {
    const { startDate, endDate } = params as { startDate: string; endDate: string };
    const [start, end] = [formData[startDate], formData[endDate]];
    // This compares moments, with the time of day, unlike isBefore. Equal ones give no warning.
    if (isEmptyValue(start) || isEmptyValue(end) || !dayjs(start as DateLike).isAfter(end as DateLike)) return;
    message.warning(trStr('起始日期要在结束日期之前!', 'The start date must come before the end date!'));
  },

  // With a start on 2024-06-09, a change to 2024-06-10 reports an error and answers the empty
  // text; the start day itself answers undefined. The start is read from the fixed field
  // startDate, not through params.
  checkFirstInterestDate({ changedValue, formData }, { message }) {
    if (!isBefore(formData.startDate, changedValue)) return undefined;
    message.error(
      trStr('首期结息日不能大于起租日', 'The first settlement day may not be later than the start of the lease'),
    );
    return '';
  },
};

const start = field('起始日期字段', 'Field with the start');
const end = field('结束日期字段', 'Field with the end');

/**
 * Validators read their settings from the rule itself, processors from params, hence the prefix in
 * the second group only.
 */
export const settings: RuleSettings = {
  validators: {
    financingJudgeDivisible: {
      compareTo: field('应整除的字段', 'Field that must divide the value'),
      startField: start,
      endField: end,
    },
  },
  linkCalc: { checkStartBeforeEnd: { 'params.startDate': start, 'params.endDate': end } },
};

export const titles: RuleTitles = {
  validators: {
    loanLeaseDate: ['起租日', 'First day of the lease'],
    prePaymentDateCompare: ['提前还款日', 'Day of an early payment'],
    contractAdjRentValidate: ['调整后的租金日', 'Rent days after an adjustment'],
    contractAdjAdvPayDate: ['调整后的首付日', 'First payment after an adjustment'],
    earlyEndDateCompare: ['提前结清日', 'Day of an early settlement'],
    validateFirstDate: ['首次还款日', 'First early payment'],
    financingJudgeDivisible: ['期限可整除', 'Term in whole periods'],
    validateSpecial: ['租期与付租频率相符', 'Lease in whole rent periods'],
    contractAjustDate: ['合同调整日', 'Day of an adjustment'],
    shiborRateAdd: ['SHIBOR 利率晚于上一条', 'SHIBOR rate after the last one'],
    isNotEmpty: ['查询期间不为空', 'Period of a search is filled in'],
  },
  linkCalc: {
    checkStartBeforeEnd: ['提醒开始晚于结束', 'Tells of a start after the end'],
    checkFirstInterestDate: ['提醒首次付息日有误', 'Tells of a wrong first interest day'],
  },
};
