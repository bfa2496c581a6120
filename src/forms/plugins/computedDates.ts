/** Days and terms that follow from others. What is missing or can't be read gives an empty result, never today. */
import { addDate, dayOf, getDateDiff, getMaxDayOfMonth } from '@/core/dateUtil';
import dayjs, { type DateUnit } from '@/core/dayjs';
import { evaluateRule, offer, orElse } from '@/core/expressions';
import { birthDayIn } from '@/core/identityNumber';
import { readAmount, roundTo } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { orTold } from '@/engine/rules/answers';
import type { PluginServices, ProcessorCall, RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { field, type Setting, type Settings } from '@/engine/settings';

/** The field that a setting of the processor names. */
const named = ({ params, formData }: ProcessorCall, setting: string) =>
  formData[(params as Record<string, string>)[setting] ?? ''];

/**
 * Shared by the processors that add a term; a date or an amount that can't be read gives an empty
 * string.
 */
export function later(date: unknown, amount: unknown, unit: DateUnit): string {
  const [day, count] = [dayOf(date), readAmount(amount)];
  // The check is for NaN and not for a falsy count, because a term of 0 is valid and gives the day
  // itself. Where the target month is shorter, its last day is taken: 31 January 2024 plus one
  // month is 29 February.
  return day && !Number.isNaN(count) ? addDate(day, count, unit) : '';
}

/**
 * The default also applies when undefined is passed, so calDateDiff without a type counts days.
 */
const daysBetween = (call: ProcessorCall, unit: DateUnit = 'days') =>
  getDateDiff(unit, dayOf(named(call, 'startDateFieldName')), dayOf(named(call, 'endDateFieldName')));

/**
 * Looked up with String(...), so a unit code typed as 1 or '1' finds years; a code not listed here
 * finds undefined.
 */
const UNITS: Readonly<Record<string, DateUnit>> = { 0: 'months', 1: 'years' };

const RESIDENT = '10';

// ---- values under conditions

interface Conditional {
  required?: readonly string[];
  conditions?: readonly string[];
  /**
   * Expressions, each evaluated to one result, unlike defaultValues, which are handed back as they
   * stand.
   */
  values?: readonly string[];
  defaultValues?: unknown;
  localField?: unknown;
}

/** Whether all the fields are filled that the settings ask for, and all conditions hold. */
function applies(
  { required = [], conditions = [] }: Conditional,
  call: ProcessorCall,
  compute: (text: string) => unknown,
) {
  // Any falsy value counts as missing, so a required field holding the number 0 makes the rule not
  // apply.
  const missing = required.find((name) => !call.formData[name]);
  // Conditions are evaluated only once the required fields are known to be filled, and the search
  // stops at the first that fails.
  const failed = missing === undefined ? conditions.find((text) => !compute(text)) : undefined;
  if (missing !== undefined) console.info(`${missing}字段为空，跳过`);
  if (failed !== undefined) console.info(`${failed}条件不满足，跳过`);
  return missing === undefined && failed === undefined;
}

/**
 * Prepares the names an expression may use and returns the function that evaluates one text with
 * them. Names in further are spread last and win over the standard ones.
 */
function evaluatorOf({ params, formData }: ProcessorCall, further: object = {}) {
  const { required, conditions, values, defaultValues } = params as Conditional;
  const funs = { addDate: offer(addDate) };
  const names = { formData, params, required, conditions, values, defaultValues, funs, ...further };
  // An expression that can't be evaluated gives undefined instead of breaking the processor. As a
  // condition it therefore counts as failed, and as a result it leaves undefined in its place.
  return (text: string) => orElse<unknown>(undefined, () => evaluateRule(text, names));
}

/** The end of a term that begins on a day, if the settings let it be computed; the first day otherwise. */
const endOfTerm = (start: string, period: string, end: string) => (call: ProcessorCall) => {
  const { formData } = call;
  const params = call.params as Conditional;
  // Offers the three fields under their own names, so a condition can say 'insurancePeriod > 1'
  // without the formData prefix.
  const fields = { [start]: formData[start], [period]: formData[period], [end]: formData[end] };
  const compute = evaluatorOf(call, { ...fields, localField: params.localField });
  // The computed end comes as a list of one and the fallback as a bare string: 31 January 2024
  // with period 1 gives ['2024-02-29'], or '2024-01-31' if a condition fails. Both forms are
  // pinned by tests.
  return applies(params, call, compute) ? [later(formData[start], formData[period], 'months')] : dayOf(formData[start]);
};

// ---- the months that are open

interface Item {
  name: string;
  shortName: string;
}

/** For how many working days of a month the one before stays open, and whether it still is. */
async function openDays({ get, workingDays, now }: PluginServices): Promise<{ count: string; areLeft: boolean }> {
  const today = dayjs(now());
  // Neither request needs the other's answer, so they run together; if one fails, the whole result
  // fails. The working days are asked for from the first of this month up to today.
  const [items, worked] = await Promise.all([
    get('/api/param/paramItems/typeNames/nDays') as Promise<Item[] | undefined>,
    workingDays({ startDate: dayOf(today.startOf('month')), endDate: dayOf(today) }),
  ]);
  // The count is kept as text in the shortName of item '01'. Without that item it is '0', so the
  // month before closes with the first working day counted.
  const count = items?.find(({ name }) => name === '01')?.shortName ?? '0';
  // The last day of the count is still open: with '3', three worked days pass and four don't.
  return { count, areLeft: worked <= readAmount(count) };
}

export const linkCalc: Rules['linkCalc'] = {
  // Wrapped on purpose: processors are called with the services as second argument, and
  // daysBetween would take those for its unit.
  calDaysBetween: (call) => daysBetween(call),
  calDateDiff: (call) => daysBetween(call, (call.params as { type: DateUnit }).type),

  /** In months of thirty days. */
  calMonthsBetween(call) {
    const days = daysBetween(call);
    // The empty answer must be caught first, because dividing an empty string by 30 would give 0
    // and look like a real result.
    return days === '' ? '' : roundTo(days / 30, 1);
  },

  addPeriodToDate(call) {
    const [date, amount] = [named(call, 'DateCode'), named(call, 'numberCode')];
    const unit = UNITS[String(named(call, 'unitCode'))];
    // A missing date is settled before the unit is looked at, so it gives an empty string whatever
    // the term.
    if (!dayOf(date)) return '';
    // An unknown unit or an empty amount gives undefined and not an empty string, so no new date
    // is proposed.
    return unit && !isEmptyValue(amount) ? later(date, amount, unit) : undefined;
  },

  calMonthEndAfterMonths(call) {
    const months = named(call, 'monthsFieldName');
    // Empty months count as 0, which gives the end of the starting month: 15 January 2024 becomes
    // 31 January.
    const day = later(named(call, 'startDateFieldName'), isEmptyValue(months) ? 0 : months, 'months');
    // The first eight characters are the year and month with their hyphens, and the month's last
    // day is put behind them: '2024-04-15' gives '2024-04-' and 30. An empty day is returned as it
    // is.
    return day && `${day.slice(0, 8)}${getMaxDayOfMonth(day)}`;
  },

  addThreeYears: (call) => later(named(call, 'startDate'), 3, 'years'),

  getToday: (_, { now }) => dayOf(now()),

  formatChangedDate: ({ changedValue }) => dayOf(changedValue),

  /** Other certificates hold no date of birth, so what was typed stays. */
  calBirthDateFromIdNum: ({ formData: { certificateType, idNum } }) =>
    certificateType === RESIDENT ? birthDayIn(idNum) : undefined,

  // For a flag of '0' or '1', as text or number, the business date is taken; otherwise the date
  // already in the form is kept.
  setFraudInputDate: (call, { businessDate }) =>
    ['0', '1'].includes(String(named(call, 'fraud'))) ? businessDate() : (call.formData.fraudInputDate ?? ''),

  /** Answers true for a day in a month that is closed, or that nobody could say is open. */
  async checkMonthWindow({ changedValue }, services) {
    const day = dayOf(changedValue);
    const thisMonth = dayjs(services.now()).startOf('month');
    // Days are texts of the form YYYY-MM-DD, so comparing them as strings follows the calendar. An
    // empty day and one from this month on pass without any request.
    if (!day || day >= dayOf(thisMonth)) return undefined;
    // A failed request is told to the user by orTold and leaves open undefined, which leads to the
    // refusal at the end.
    const open = await orTold(openDays(services), services);
    // Both are needed: days left in the count, and a day no earlier than the first of the previous
    // month. On 5 March that limit is 1 February.
    if (open?.areLeft && day >= dayOf(thisMonth.subtract(1, 'month'))) return undefined;
    // The warning states the count, so it is shown only if that is known; a failure has already
    // been announced.
    if (open) {
      const english = `The month before can be chosen during the first ${open.count} working days of a month only!`;
      services.message.warning(trStr(`月初前${open.count}个工作日可选择上个月!`, english));
    }
    return true;
  },

  conditionSetFiledValue(call) {
    const params = call.params as Conditional;
    const compute = evaluatorOf(call);
    // The defaults are returned unevaluated, and undefined if none are set.
    if (!applies(params, call, compute)) return params.defaultValues;
    console.info(`${params.values}条件满足，不跳过`);
    // One result for each expression, in the same order, so a failing one leaves a gap and doesn't
    // shift the rest.
    return (params.values ?? []).map(compute);
  },

  manuCreditDate: endOfTerm('creditStartDate', 'creditPeriod', 'creditEndDate'),
  manuInsuranceDate: endOfTerm('insuranceDateStart', 'insurancePeriod', 'insuranceDateEnd'),
};

/**
 * The prefix 'params.' matches where named looks up the names of the fields.
 */
const twoDates: Settings = {
  'params.startDateFieldName': field('起始日期字段', 'Field with the start'),
  'params.endDateFieldName': field('结束日期字段', 'Field with the end'),
};

/**
 * The stored values are passed to getDateDiff as its unit, so they must remain valid DateUnit
 * names.
 */
const unit: Setting = {
  kind: 'choice',
  label: ['单位', 'Counted in'],
  choices: [
    ['days', '日', 'Days'],
    ['months', '月', 'Months'],
    ['years', '年', 'Years'],
  ],
};

const conditional: Settings = {
  'params.required': { kind: 'fields', label: ['必须有值的字段', 'Fields that must be filled'] },
  'params.conditions': { kind: 'texts', label: ['条件表达式', 'Conditions'] },
};

/**
 * Processors without an entry here, such as getToday and checkMonthWindow, read nothing from
 * params.
 */
export const settings: RuleSettings = {
  linkCalc: {
    calDaysBetween: twoDates,
    calDateDiff: { 'params.type': unit, ...twoDates },
    calMonthsBetween: twoDates,
    addPeriodToDate: {
      'params.DateCode': field('日期字段', 'Field with the date'),
      'params.numberCode': field('期限字段', 'Field with the term'),
      'params.unitCode': field('期限单位字段（0 月，1 年）', "Field with the term's unit (0 months, 1 years)"),
    },
    calMonthEndAfterMonths: {
      'params.startDateFieldName': field('起始日期字段', 'Field with the start'),
      'params.monthsFieldName': field('月数字段', 'Field with the months'),
    },
    addThreeYears: { 'params.startDate': field('起始日期字段', 'Field with the start') },
    setFraudInputDate: { 'params.fraud': field('欺诈标识字段', 'Field that says whether there was fraud') },
    conditionSetFiledValue: {
      ...conditional,
      'params.values': { kind: 'texts', label: ['结果表达式', 'Results'] },
      'params.defaultValues': { kind: 'json', label: ['不满足时的结果', 'Results where a condition fails'] },
    },
    manuCreditDate: conditional,
    manuInsuranceDate: conditional,
  },
};

export const titles: RuleTitles = {
  linkCalc: {
    calDaysBetween: ['两日期间的天数', 'Days between two dates'],
    calDateDiff: ['两日期的间隔', 'Time between two dates'],
    calMonthsBetween: ['两日期间的月数', 'Months between two dates'],
    addPeriodToDate: ['日期加期限', 'Date after a term'],
    calMonthEndAfterMonths: ['若干月后的月末', 'End of a later month'],
    addThreeYears: ['三年后', 'Three years later'],
    getToday: ['今天', 'Today'],
    formatChangedDate: ['只保留年月日', 'Date without the time'],
    calBirthDateFromIdNum: ['由证件号码得出生日期', 'Date of birth by the identity number'],
    setFraudInputDate: ['欺诈标记的录入日期', 'Day on which fraud was marked'],
    checkMonthWindow: ['月份是否已关闭', 'Whether a month is closed'],
    conditionSetFiledValue: ['按条件取值', 'Value by conditions'],
    manuCreditDate: ['厂商授信到期日', "End of a manufacturer's credit"],
    manuInsuranceDate: ['厂商保险到期日', "End of a manufacturer's insurance"],
  },
};
