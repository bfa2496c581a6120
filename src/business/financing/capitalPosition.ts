/** The treasury's table of what comes in and goes out in a period. */
import { addAmounts, roundTo, subtractAmounts, sumOf } from '@/core/money';

export interface PositionRow {
  id: string | number;
  uniqueId: string | number;
  sourceSubject: string;
  sourceAmount: number | string;
  useSubject: string;
  useAmount: number | string;
}

/** Sources and uses side by side, as they stand in the table. */
export const SUBJECTS = [
  ['期初头寸', ''],
  ['押金及手续费', '放款金额'],
  ['应收租金', '归还拆入资金'],
  ['其中:本金', '同业拆出'],
  ['其中:利息', '归还借款'],
  ['同业拆入', '支付利息'],
  ['收回拆出资金', '融资费用'],
  ['金融机构借款', '其他'],
  ['其他', ''],
  ['合计', '合计'],
  ['期末头寸', ''],
] as const;

export const emptyPosition = (): PositionRow[] =>
  SUBJECTS.map(([sourceSubject, useSubject], at) => {
    return { id: at + 1, uniqueId: at + 1, sourceSubject, sourceAmount: 0, useSubject, useAmount: 0 };
  });

const [OPENING, RENTS, PRINCIPAL, INTEREST, TOTAL, CLOSING] = [0, 2, 3, 4, 9, 10];

/** Rents, totals and the closing position follow from the other rows; a table that isn't whole stays as it is. */
export function withSums(rows: readonly PositionRow[]): readonly PositionRow[] {
  if (rows.length < SUBJECTS.length) return rows;
  const source = (at: number) => rows[at]?.sourceAmount;
  const rents = addAmounts(source(PRINCIPAL), source(INTEREST));
  // What the rents consist of isn't counted twice, and the opening position is no source.
  const sources = addAmounts(source(1), rents, ...rows.slice(5, 9).map(({ sourceAmount }) => sourceAmount));
  const uses = sumOf(rows.slice(1, 8), 'useAmount');
  const sums: Readonly<Record<number, Partial<PositionRow>>> = {
    [RENTS]: { sourceAmount: rents.toFixed(2) },
    [TOTAL]: { sourceAmount: roundTo(sources), useAmount: roundTo(uses) },
    [CLOSING]: { sourceAmount: roundTo(addAmounts(subtractAmounts(sources, uses), source(OPENING))) },
  };
  return rows.map((row, at) => (sums[at] ? { ...row, ...sums[at], id: at + 1, uniqueId: at + 1 } : row));
}

/** Whether only what is computed differs. */
export const sameAmounts = (one: readonly PositionRow[], other: readonly PositionRow[]): boolean =>
  one.length === other.length &&
  one.every((row, at) => row.sourceAmount === other[at]?.sourceAmount && row.useAmount === other[at]?.useAmount);
