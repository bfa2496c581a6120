import { addAmounts, sumOf } from '@/core/money';

/** A part of a whole, such as an industry with what is lent to it. */
export interface Share {
  name: string;
  value: number;
}

export const COLORS = ['#009999', '#5470C6', '#FAC858', '#EE6666', '#73C0DE', '#3BA272', '#9A60B4', '#FC8452'] as const;
export const colorAt = (at: number, colors: readonly string[] = COLORS): string =>
  colors[at % colors.length] ?? COLORS[0];

/** The same names as one, the largest first; what comes after the first ones counts together. */
export function largest(shares: readonly Share[], most: number, others: string): Share[] {
  const sums = new Map<string, number>();
  for (const { name, value } of shares) sums.set(name, addAmounts(sums.get(name), value));
  const sorted = [...sums].map(([name, value]) => ({ name, value })).toSorted((one, other) => other.value - one.value);
  const rest = sorted.slice(most);
  return rest.length ? [...sorted.slice(0, most), { name: others, value: sumOf(rest, 'value') }] : sorted;
}
