/** Values that must stand in an order to each other. */
import dayjs, { type DateLike } from '@/core/dayjs';
import { roundTo } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { compareAmountsBy, compareBy } from '@/engine/rules/ruleTexts';
import type { Setting } from '@/engine/settings';

/**
 * Keeps the time of day, so 09:00 and 17:00 on one date differ here, while dayOf below makes them
 * equal.
 */
const timeOf = (value: unknown) => dayjs(value as DateLike).toDate();
const dayOf = (value: unknown) =>
  dayjs(value as DateLike)
    .startOf('day')
    .toDate();
/**
 * Falls back to an empty string, so a failed comparison without a configured message still answers
 * with a string, distinct from the false of one that holds.
 */
const messageOf = ({ message }: { message?: string }) => trStr(message) ?? '';

/**
 * The comparing rules share one pattern: undefined when a side is empty, false when the relation
 * holds, the message when it doesn't. Whether a field has to be filled is therefore not decided
 * here.
 */
export const validators: Rules['validators'] = {
  /** Two named fields of the form. */
  compareNumber({ rule, rootFormData }) {
    // The validated field's own value plays no part; both sides are looked up by the names in the
    // settings, and compare is the left one. With '<', 5 against 3 fails and gives the message.
    const [left, right] = [rootFormData[String(rule.compare)], rootFormData[String(rule.compareTo)]];
    if (isEmptyValue(left) || isEmptyValue(right)) return undefined;
    return !compareAmountsBy(rule.operator, left, right) && messageOf(rule);
  },

  /** The field with another one, as amounts or as dates. */
  compare({ value, rule, rootFormData }) {
    const compared = rootFormData[String(rule.compareTo)];
    if (isEmptyValue(compared) || isEmptyValue(value)) return undefined;
    const { operator, isDateCompare, type } = rule;
    // Only 'date' cuts the time off. Any other type, or none, compares moments, which agrees with
    // the default 'time' in the settings below.
    const asDate = type === 'date' ? dayOf : timeOf;
    // The type matters only under isDateCompare. For amounts, just the other field's value goes
    // through roundTo.
    const holds = isDateCompare
      ? compareBy(operator, asDate(value), asDate(compared))
      : compareBy(operator, value, roundTo(compared));
    return !holds && messageOf(rule);
  },

  /** A date with a given one, or with the day that business rules count from. */
  compareDate({ value, rule }, { businessDate }) {
    // The key messagValue must keep this spelling, because the settings below store the text under
    // it. The cast adds it to the rule's type.
    const { operator, type, messagValue, message } = rule as typeof rule & { messagValue?: string };
    // With 'Newdata' the date in the rule is ignored and the business date is asked for at each
    // check.
    const compared = type === 'Newdata' ? businessDate() : rule.date;
    if (isEmptyValue(compared) || isEmptyValue(value)) return undefined;
    // The business date is compared by whole days, so a value later on that same day still equals
    // it.
    const asDate = type === 'date' || type === 'Newdata' ? dayOf : timeOf;
    // The || lets an empty messagValue fall back to the rule's general message, which ?? would not
    // do.
    return !compareBy(operator, asDate(value), asDate(compared)) && messageOf({ message: messagValue || message });
  },

  /** The days of two dates. */
  financingContractDateValidator({ value, rule, rootFormData }) {
    const compared = rootFormData[String(rule.compareTo)];
    if (isEmptyValue(compared) || isEmptyValue(value)) return undefined;
    // Both sides are cut to the start of their day, with no setting to compare moments instead.
    return !compareBy(rule.operator, dayOf(value), dayOf(compared)) && messageOf(rule);
  },

  /** The primary and the assisting manager of a case. */
  assistMGEqualPrimaryMG({ rootFormData: { assistMG, primaryMG } }) {
    // Two empty managers are equal too, so the check for emptiness keeps an unfilled form from
    // being refused. Testing one side is enough, because the other must equal it.
    const isSame = !isEmptyValue(assistMG) && assistMG === primaryMG;
    return isSame && trStr('主办经理与协办经理不能为同一人', 'The two managers must be different persons');
  },
};

/**
 * The first text of each choice is the value handed to the comparing functions as the rule's
 * operator; the other two are labels.
 */
export const operator: Setting = {
  kind: 'choice',
  label: ['比较方式', 'Comparison'],
  choices: [
    ['<', '小于', 'is less than'],
    ['<=', '小于等于', 'is at most'],
    ['>', '大于', 'is more than'],
    ['>=', '大于等于', 'is at least'],
    ['==', '等于', 'equals'],
    ['!=', '不等于', 'differs from'],
  ],
};
/**
 * Holds the name of a field, not a value; the validators use it as a key into rootFormData.
 */
export const compareTo: Setting = { kind: 'field', label: ['比较的字段', 'Compared with the field'] };

/**
 * assistMGEqualPrimaryMG has no entry because the two fields it reads are fixed in the code.
 */
export const settings: RuleSettings = {
  validators: {
    compareNumber: { compare: { kind: 'field', label: ['字段', 'Field'] }, operator, compareTo },
    compareDate: {
      operator,
      date: { kind: 'date', label: ['比较的日期', 'Compared with'], isComputed: true },
      type: {
        kind: 'choice',
        label: ['比较方式', 'Kind of comparison'],
        choices: [
          ['date', '按日', 'Days'],
          ['Newdata', '与业务日期比较', 'With the business date'],
        ],
      },
      messagValue: { kind: 'text', label: ['提示', 'Message'] },
    },
    financingContractDateValidator: { operator, compareTo },
    compare: {
      operator,
      compareTo,
      isDateCompare: { kind: 'switch', label: ['按日期比较', 'As dates'] },
      type: {
        kind: 'choice',
        label: ['日期精度', 'Exactness of dates'],
        default: 'time',
        choices: [
          ['date', '日', 'Days'],
          ['time', '时刻', 'Moments'],
        ],
      },
    },
  },
};

export const titles: RuleTitles = {
  validators: {
    compareNumber: ['比较两个字段的数值', 'Two fields compared as numbers'],
    compare: ['与另一字段比较', 'Compared with another field'],
    compareDate: ['与指定日期或今天比较', 'Compared with a day or today'],
    financingContractDateValidator: ['融资合同日期比较', 'Dates of a financing contract'],
    assistMGEqualPrimaryMG: ['主办与协办经理不同', 'Two different managers'],
  },
};
