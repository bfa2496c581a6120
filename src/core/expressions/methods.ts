import numeral from 'numeral';
import dayjs from '@/core/dayjs';
import { roundTo } from '@/core/money';
import { isIncomputable } from '@/core/values';

type Method = (...args: unknown[]) => unknown;

const names = (text: string): ReadonlySet<unknown> => new Set(text.split(' '));

const OF_TEXTS = names(
  'substr substring slice indexOf includes startsWith endsWith split trim toUpperCase toLowerCase replace concat toString',
);
const OF_LISTS = names('indexOf includes join concat slice');
const OF_NUMBERS = names('toFixed toString');
/** Those that leave the date as it is. */
const OF_DATES = names(
  'format add subtract diff startOf endOf isSame isBefore isAfter isSameOrBefore isSameOrAfter isBetween isValid ' +
    'year quarter month date day hour minute second millisecond daysInMonth get set clone valueOf unix toISOString toString toDate',
);
const OF_NUMERALS = names('format value add subtract multiply divide difference clone');

/** The method of this name that expressions may call on a value; none for everything else that its type supplies. */
export function methodOf(target: unknown, name: unknown): Method | undefined {
  if (!allowedOn(target).has(name)) return undefined;
  const methods = target as Record<string, Method>;
  // No text stands for what is no number or no date: "NaN" and "Invalid Date" would be stored like values.
  if (isIncomputable(target) || (name === 'format' && methods.isValid?.() === false)) return () => '';
  if (name === 'toFixed') return (decimals = 0) => roundTo(target, Number(decimals)).toFixed(Number(decimals));
  return methods[name as string];
}

/** Whether a name can be a method, whatever it is called on. */
export const isMethod = (name: string): boolean =>
  [OF_TEXTS, OF_LISTS, OF_NUMBERS, OF_DATES, OF_NUMERALS].some((names) => names.has(name));

const NONE = names('');

function allowedOn(target: unknown): ReadonlySet<unknown> {
  if (typeof target === 'string') return OF_TEXTS;
  if (typeof target === 'number') return OF_NUMBERS;
  if (Array.isArray(target)) return OF_LISTS;
  // Not `isDayjs`, which believes any record with the right mark.
  if (target instanceof dayjs) return OF_DATES;
  if (numeral.isNumeral(target)) return OF_NUMERALS;
  return NONE;
}
