/**
 * Interest rates in percent. A rate follows from a level, mostly by the term, and a day; the float of
 * the document makes the rate of the year of it. What could not be asked is no rate: its fields are emptied, so that
 * neither 0 % nor the rate of the former term stands there.
 */
import { type RateRecord, rateWithFloat } from '@/admin/params';
import { dayOf, getDateDiff } from '@/core/dateUtil';
import type { DateLike, DateUnit } from '@/core/dayjs';
import type { FormValues } from '@/core/documents';
import { evaluateRule, offer, orElse } from '@/core/expressions';
import { readAmount, roundTo } from '@/core/money';
import { isEmptyValue, orEmpty } from '@/core/values';
import { EMPTIED, inTime, orTold } from '@/engine/rules/answers';
import type { PluginServices, ProcessorCall, RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { field, type Setting } from '@/engine/settings';

// ---- the float

/** The rate of the year for a base rate that was asked for. */
const withFloat = (rate: unknown, { rateFloatType, rateFloatValue }: FormValues) =>
  isEmptyValue(rateFloatType) ? rate : orEmpty(rateWithFloat(rate, rateFloatType, rateFloatValue));

/** Here a float in points changes nothing. */
function calYearRate(baseRate: unknown, { rateType, rateFloatType, rateFloatValue }: FormValues): unknown {
  const isFloating = rateType === '1' && (rateFloatType === '0' || rateFloatType === '2');
  if (!isFloating || !readAmount(baseRate) || !readAmount(rateFloatValue)) return baseRate;
  return roundTo(rateWithFloat(baseRate, rateFloatType, rateFloatValue), 4);
}

// ---- the level

/** Levels by the longest term in months that they hold for. */
type Levels = readonly (readonly [months: number, level: string])[];

const THREE_LEVELS: Levels = [
  [12, '1'],
  [60, '2'],
  [Number.POSITIVE_INFINITY, '3'],
];
const FIVE_LEVELS: Levels = [
  [6, '0'],
  [12, '1'],
  [36, '2'],
  [60, '3'],
  [Number.POSITIVE_INFINITY, '4'],
];
const PRIME_LEVELS: Levels = [
  [12, '0'],
  [Number.POSITIVE_INFINITY, '1'],
];

const levelOf = (term: unknown, levels: Levels) => levels.find(([months]) => readAmount(term) <= months)?.[1];

// ---- the rate in force

/** By the reference rate of the document. */
const TABLES: Readonly<Record<string, string>> = { 0: 'rate', 1: 'rate/lpr' };

/** What the server knows; an empty record when it knows no rate, and nothing when it could not be asked. */
type Found = Partial<RateRecord> | undefined;

async function rateOn(reference: string, rateType: unknown, date: unknown, services: PluginServices): Promise<Found> {
  const startDate = dayOf(date);
  if (isEmptyValue(rateType) || !startDate) return undefined;
  const path = `/api/param/${TABLES[reference] ?? TABLES[0]}/startDateBefore`;
  const answer = services.post(path, { rateType, startDate }).then((found) => found ?? {});
  return orTold(inTime(answer), services);
}

/** Level, rate, rate of the year and LPR level; of the LPR also the day since which the rate holds. */
async function rateForTerm(term: unknown, loanLevels: Levels, { formData }: ProcessorCall, services: PluginServices) {
  const { referenceRate, startDate } = formData;
  const reference = String(referenceRate);
  if (!(reference in TABLES)) return [];
  const isPrime = reference === '1';
  const level = levelOf(term, isPrime ? THREE_LEVELS : loanLevels);
  const primeLevel = levelOf(term, PRIME_LEVELS);
  const found = await rateOn(reference, isPrime ? primeLevel : level, startDate, services);
  const ofYear = (rate: unknown, data: FormValues) =>
    isEmptyValue(data.rateFloatValue) ? rate : withFloat(rate, data);
  return [level, found?.rateValue, ofYear, primeLevel, ...(isPrime ? [found?.startDate] : [])];
}

/** Where `queryRateByStartDate` finds the day and the level of the LPR. */
function primeQuestion({ params, changedValue, formData }: ProcessorCall): [level: unknown, date: unknown] {
  const { current, local } = (params ?? {}) as { current?: string; local?: string };
  if (local === 'LPRStartDate') return [formData.lprrateLevel, changedValue];
  if (local === 'lprrateLevel') return [formData.lprrateLevel, formData.lprStartDate];
  return [current === 'LPRStartDate' ? formData.lprrateLevel : changedValue, formData.LPRStartDate];
}

/** The level whose condition holds, among those that the settings keep for the reference rate. */
function levelByRule({ params, changedValue, formData }: ProcessorCall): string | undefined {
  const { startDate, dueDate, deadline, referenceRate, rateType } = formData;
  if ([startDate, dueDate, referenceRate].some(isEmptyValue)) return undefined;
  const { calcLogic } = (params ?? {}) as { calcLogic?: Record<string, Record<string, string>> };
  const diff = offer((unit: DateUnit) => getDateDiff(unit, startDate as DateLike, dueDate as DateLike));
  const dates = { startDate, dueDate, deadline, endDate: dueDate };
  const names = { diff, ...dates, rateType, referenceRate, formData, changedValue };
  const levels = Object.entries(calcLogic?.[String(referenceRate)] ?? {});
  return levels.find(([condition]) => orElse<unknown>(false, () => evaluateRule(condition, names)))?.[1];
}

/** Level, base rate, rate of the year, and the day since which the base rate holds. */
async function baseRateFor(level: unknown, formData: FormValues, services: PluginServices) {
  const { startDate, referenceRate } = formData;
  const question = { startDate: dayOf(startDate), rateLevel: String(level), referenceRate: String(referenceRate) };
  const isComplete = question.startDate && !isEmptyValue(level);
  const found = isComplete ? await orTold(inTime(services.baseRate(question)), services) : undefined;
  return [level, found?.rateValue, calYearRate, found?.startDate];
}

export const linkCalc: Rules['linkCalc'] = {
  calAnnualInterestRate: ({ formData }) => calYearRate(formData.baseRate, formData) ?? '',

  calFloatRate({ changedValue, params, formData }) {
    const { totalMoneyKey, firstMoneyKey, rateType, current } = params as Record<string, string>;
    const [rate, float, type] = [totalMoneyKey, firstMoneyKey, rateType].map((name) => formData[name ?? '']);
    const ofYear = (...given: Parameters<typeof rateWithFloat>) => orEmpty(roundTo(rateWithFloat(...given), 4));
    switch (current) {
      case 'rateFloatType':
        return ofYear(rate, changedValue, float);
      case 'rateFloatValue':
        return ofYear(rate, type, changedValue);
      case 'rateLevel':
      case 'LPRrateLevel':
        return ofYear(rate, type, float);
      case 'baseRate':
        return ofYear(changedValue, type, float);
      case 'startDate': {
        const { baseRate, rateFloatType, rateFloatValue, referenceRate, annualInterestRate } = formData;
        if (type === '0' && referenceRate === '0') return annualInterestRate;
        return orEmpty(rateWithFloat(baseRate, rateFloatType, rateFloatValue));
      }
      default:
        return undefined;
    }
  },

  /** Where the server knows no rate, 0 % stands there, or the rate that the document discounts by. */
  async queryRateByStartDate(call, services) {
    const { referenceRate, startDate } = call.formData;
    if (isEmptyValue(referenceRate)) return EMPTIED;
    const isPrime = referenceRate === '1';
    const question = isPrime ? primeQuestion(call) : ([call.changedValue, startDate] as const);
    const found = await rateOn(isPrime ? '1' : '0', ...question, services);
    if (!found) return EMPTIED;
    const ofYear = (rate: unknown, data: FormValues) => {
      const yearRate = withFloat(rate, data);
      return isPrime || yearRate || isEmptyValue(data.discountRate) ? yearRate : data.discountRate;
    };
    return [found.rateValue ?? 0, ofYear];
  },

  /** Stands on the reference rate, which its settings say, or on the day. */
  async queryReferenceRate({ changedValue, params, formData }, services) {
    const isOnRate = params === 'referenceRate';
    const reference = isOnRate ? changedValue : formData.referenceRate;
    if (isEmptyValue(reference)) return EMPTIED;
    const level = reference === '1' ? formData.lprrateLevel : formData.rateLevel;
    const found = await rateOn(String(reference), level, isOnRate ? formData.startDate : changedValue, services);
    return [found?.rateValue, found?.startDate];
  },

  queryRateByLeasePeriod: (call, services) => rateForTerm(call.formData.leasePeriod, THREE_LEVELS, call, services),

  /** Stands on the term, or on the kind of the rate. */
  queryRateByLeaseMonths(call, services) {
    const isOnKind = (call.params as { field?: string } | undefined)?.field === 'rateType';
    return rateForTerm(isOnKind ? call.formData.leasePeriod : call.changedValue, FIVE_LEVELS, call, services);
  },

  /** Other reference rates are typed by hand, and so is the base of a fixed loan rate. */
  queryBaseRate({ formData }, services) {
    const { rateType, referenceRate, rateLevel } = formData;
    const isAsked = referenceRate === 'libor' || (referenceRate === 'loan' && rateType !== '0');
    return isAsked ? baseRateFor(rateLevel, formData, services) : [];
  },

  calRateLevel(call, services) {
    const { formData, id } = call;
    if (isEmptyValue(formData.referenceRate)) return [undefined, formData.baseRate, formData.baseRate];
    const level = levelByRule(call);
    // Whoever types a base rate means it.
    const isGiven = id === 'root_baseRate' || !level;
    return isGiven
      ? [formData.rateLevel, formData.baseRate, calYearRate(formData.baseRate, formData), undefined]
      : baseRateFor(level, formData, services);
  },

  async queryLprStartDate({ formData: { referenceRate, lprrateLevel } }, services) {
    if (referenceRate !== '1') return undefined;
    const question = { rateType: isEmptyValue(lprrateLevel) ? '0' : lprrateLevel, order: 'desc' };
    const rates = await orTold(inTime(services.post('/api/param/rate/lpr/query', question)), services);
    return (rates as RateRecord[] | undefined)?.[0]?.startDate ?? '';
  },

  interestCalMethodLink: ({ changedValue }) => (changedValue === '100' ? '0' : undefined),
};

const names = (label: Setting['label'], ...choices: NonNullable<Setting['choices']>): Setting => ({
  kind: 'choice',
  label,
  choices,
});

export const settings: RuleSettings = {
  linkCalc: {
    calFloatRate: {
      'params.current': names(
        ['变化的字段', 'What changed'],
        ['rateFloatType', '浮动方式', 'Kind of float'],
        ['rateFloatValue', '浮动值', 'Float'],
        ['rateLevel', '利率档次', 'Rate level'],
        ['LPRrateLevel', 'LPR利率档次', 'LPR level'],
        ['baseRate', '基准利率', 'Base rate'],
        ['startDate', '起始日期', 'Start'],
      ),
      'params.totalMoneyKey': field('基准利率字段', 'Field with the base rate'),
      'params.firstMoneyKey': field('浮动值字段', 'Field with the float'),
      'params.rateType': field('浮动方式字段', 'Field with the kind of float'),
    },
    queryRateByStartDate: {
      'params.current': names(
        ['变化的字段', 'What changed'],
        ['rateLevel', '利率档次', 'Rate level'],
        ['LPRStartDate', 'LPR起始日期', 'LPR date'],
        ['lprrateLevel', 'LPR利率档次', 'LPR level'],
      ),
      'params.local': names(
        ['变化的字段（lprStartDate 表单）', 'What changed, in forms with lprStartDate'],
        ['LPRStartDate', 'LPR起始日期', 'LPR date'],
        ['lprrateLevel', 'LPR利率档次', 'LPR level'],
      ),
    },
    queryReferenceRate: {
      params: names(
        ['所在字段', 'Stands on'],
        ['referenceRate', '参考利率', 'The reference rate'],
        ['', '日期', 'The day'],
      ),
    },
    queryRateByLeaseMonths: {
      'params.field': names(
        ['所在字段', 'Stands on'],
        ['rateType', '利率类型', 'The kind of the rate'],
        ['leasePeriod', '租赁期限', 'The term'],
      ),
    },
    calRateLevel: { 'params.calcLogic': { kind: 'json', label: ['档次规则', 'Conditions of the levels'] } },
  },
};

export const titles: RuleTitles = {
  linkCalc: {
    calAnnualInterestRate: ['年利率', 'Annual rate'],
    calFloatRate: ['浮动利率', 'Floating rate'],
    queryRateByStartDate: ['按起始日查询利率', 'Rate by the first day'],
    queryReferenceRate: ['查询参考利率', 'Reference rate'],
    queryRateByLeasePeriod: ['按租期查询利率', 'Rate by the term of the lease'],
    queryRateByLeaseMonths: ['按租期月数查询利率', 'Rate by the months of the lease'],
    queryBaseRate: ['查询基准利率', 'Base rate'],
    calRateLevel: ['利率档次', 'Level of the rate'],
    queryLprStartDate: ['LPR 起始日', 'First day of the LPR'],
    interestCalMethodLink: ['带出计息方法', 'Method by the kind of interest'],
  },
};
