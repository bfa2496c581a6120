/**
 * Exact decimals for amounts and rates. Amounts come as numbers or as texts ("1234.5", "1,234.50"). An empty one adds
 * nothing to a sum but isn't zero: only another empty one equals it. What can't be read as an amount gives NaN, which
 * equals nothing, so that a check can't pass by luck.
 */
import Big from 'big.js';
import { isEmptyValue } from './values';

export type Amount = number | string | null | undefined;

/** Rounds to a number of decimals; ties go away from zero: 1.005 becomes 1.01 and -1.005 becomes -1.01. */
export const roundTo = (value: unknown, decimals = 2): number =>
  decimals >= 2 && centsOf(value) !== undefined ? (value as number) + 0 : numberOf(rounded(value, decimals));

/** To the cent by a rule of its own: `Math.round` takes halves up, `Math.ceil` every fraction. */
export const toCent = (value: unknown, rule: (cents: number) => number): number => rule(multiply(value, 100)) / 100 + 0;

/** A part of an amount that is given in percent; not rounded. */
export const percentOf = (amount: unknown, percent: unknown): number => multiply(amount, percent, 0.01);

/** The number that an amount stands for. */
export const readAmount = (amount: unknown): number => numberOf(decimalOf(amount));

export const addAmounts = (...amounts: readonly unknown[]): number => sumOf(amounts, (amount) => amount);

export const subtractAmounts = (from: unknown, ...amounts: readonly unknown[]): number =>
  addAmounts(from, -addAmounts(...amounts));

/** The exact product; round it where the cent counts. */
export function multiply(...factors: readonly unknown[]): number {
  let product: Big | undefined = new Big(1);
  for (const factor of factors) {
    const decimal = decimalOf(factor);
    product = decimal && product?.times(decimal);
  }
  return numberOf(product);
}

/** The exact sum over rows of a field, or of what a function reads from each row. */
export function sumOf<T>(
  rows: readonly T[] | null | undefined,
  field: (keyof T & string) | ((row: T) => unknown),
): number {
  const amountOf = typeof field === 'function' ? field : (row: T) => row[field];
  let sum: Big | undefined;
  // Whole cents add up exactly as plain numbers, and much faster.
  let cents = 0;
  for (const row of rows ?? []) {
    const amount = amountOf(row);
    const together = cents + (centsOf(amount) ?? Number.NaN);
    if (Math.abs(together) < MOST_CENTS) {
      cents = together;
      continue;
    }
    if (isEmptyValue(amount)) continue;
    const decimal = decimalOf(amount);
    if (!decimal) return Number.NaN;
    sum = (sum ?? new Big(0)).plus(decimal);
  }
  return sum ? numberOf(sum.plus(new Big(cents).div(100))) : cents / 100;
}

const MOST_CENTS = 1e15;

/** The cents of an amount that has no parts of one, where plain arithmetic makes no noise. */
function centsOf(amount: unknown): number | undefined {
  if (typeof amount !== 'number') return undefined;
  const cents = Math.round(amount * 100);
  return Math.abs(cents) < MOST_CENTS && cents / 100 === amount ? cents : undefined;
}

/** Whether two amounts are the same to the cent. */
export const sameAmount = (one: Amount, other: Amount): boolean =>
  isEmptyValue(one) || isEmptyValue(other) ? isEmptyValue(one) && isEmptyValue(other) : roundTo(one) === roundTo(other);

/** -1, 0 or 1 as the first amount is below, at or above the second, to the cent; NaN when one of them is no amount. */
export const compareAmounts = (one: Amount, other: Amount): number => Math.sign(roundTo(one) - roundTo(other));

/** Money that can change hands: more than nothing, no part of a cent, and no more than is exact to the cent. */
export function isPayable(given: unknown): boolean {
  const amount = readAmount(given);
  return amount > 0 && amount * 100 < MOST_CENTS && amount === roundTo(given);
}

/** "1,234.50"; nothing, or what can't be computed, gives the empty text; a text that is no number stays as it is. */
export function numFormat(value: unknown, decimals = 2): string {
  const text = rounded(value, decimals)?.toFixed(decimals);
  if (text === undefined) return isEmptyValue(value) || typeof value === 'number' ? '' : String(value);
  const [whole = '', fraction] = text.split('.');
  const grouped = whole.replace(/\B(?=(\d{3})+$)/g, ',');
  return fraction ? `${grouped}.${fraction}` : grouped;
}

/** An amount as the system shows it: thousands and cents. */
export const formatAmount = (amount: Amount): string => numFormat(amount, 2);

export const formatAmountByScale = (amount: Amount, scale: number): string => numFormat(amount, scale);

function rounded(value: unknown, decimals: number): Big | undefined {
  const result = decimalOf(value)?.round(decimals, Big.roundHalfUp);
  // Without its sign: nobody owes "-0.00".
  return result?.eq(0) ? result.abs() : result;
}

/**
 * The result of plain arithmetic as the short decimal that it stands for: 59.7 for 19.9 * 3, which gives
 * 59.699999999999996. One third keeps all of its digits, so that three of them are one.
 */
export function withoutNoise(result: number): number {
  if (Number.isInteger(result)) return result;
  const text = result.toPrecision(15);
  return /\..*00(e|$)/.test(text) ? Number(text) : result;
}

/** Sums and products of plain numbers without such noise, which grows when large ones nearly cancel out. */
export const plainSum = (one: number, other: number): number => inDecimals(one + other, () => new Big(one).plus(other));
export const plainProduct = (one: number, other: number): number =>
  inDecimals(one * other, () => new Big(one).times(other));

const inDecimals = (result: number, compute: () => Big): number =>
  Number.isInteger(result) || !Number.isFinite(result) ? result : withoutNoise(compute().toNumber());

/** Fifteen digits leave out the noise that plain arithmetic leaves behind a number. */
function decimalOf(value: unknown): Big | undefined {
  if (typeof value === 'number') return Number.isFinite(value) ? new Big(value.toPrecision(15)) : undefined;
  if (typeof value !== 'string') return undefined;
  const text = value.trim();
  if (text.length > LONGEST) return undefined;
  const plain = /^-?\d{1,3}(,\d{3})+(\.\d+)?$/.test(text) ? text.replaceAll(',', '') : text;
  return /^-?(\d+(\.\d+)?|\.\d+)(e[-+]?\d{1,3})?$/i.test(plain) ? new Big(plain) : undefined;
}

/** No amount has more letters, nor an exponent of four digits: to add such a one would keep everybody waiting. */
const LONGEST = 400;

const numberOf = (decimal: Big | undefined) => decimal?.toNumber() ?? Number.NaN;
