import { formatAmount, roundTo } from '@/core/money';
import { isEnglish } from '@/core/utilsI18n';

/** How the values of a chart read; stored charts have words of their own. */
export interface Reading {
  /** Where the value is told. */
  valueText?: (value: number) => string;
  /** Along the axis, where there is little room. */
  tickText?: (value: number) => string;
}

/** "1.5万", and in English "15k" or "1.5m". */
export function shortAmount(value: number): string {
  if (!value) return '0';
  if (!isEnglish()) return `${roundTo(value / 1e4, 4)}万`;
  return Math.abs(value) < 1e6 ? `${roundTo(value / 1e3, 3)}k` : `${roundTo(value / 1e6, 3)}m`;
}

export const READING: Required<Reading> = { valueText: formatAmount, tickText: shortAmount };

/** About how wide a text is drawn: the signs of Chinese take a square each. */
export const widthOf = (text: string): number =>
  [...text].reduce((width, sign) => width + (sign > '\u2e7f' ? 12 : 7), 0);
