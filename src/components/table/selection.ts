/** What stays selected while the user pages, and its totals. */
import { findPropValue } from '@/core/expressions';
import { sumOf } from '@/core/money';
import type { ListColumn, RowKey } from '@/lists/contract';
import { leavesOf } from './layout';
import { createRowUniqueKeyGetter, type RowKeyRule } from './rowKey';

/** The rows whose keys are selected: those just handed in first, then those kept from other pages. */
export function mergeSelectedRows<R extends object>(
  kept: readonly R[],
  selected: readonly R[],
  keys: readonly RowKey[],
  rowKey: RowKeyRule<R>,
): R[] {
  const keyOf = createRowUniqueKeyGetter(rowKey);
  const rows = new Map<RowKey, R>();
  for (const row of [...selected, ...kept]) {
    const key = keyOf(row);
    if (!rows.has(key)) rows.set(key, row);
  }
  const wanted = new Set(keys);
  return [...rows].flatMap(([key, row]) => (wanted.has(key) ? [row] : []));
}

type TotalledColumn<R> = ListColumn<R> & { total: number };

/** The columns that are totalled, each at 0. */
export const initTotalList = <R>(columns: readonly ListColumn<R>[]): TotalledColumn<R>[] =>
  leavesOf(columns)
    .filter(({ needTotal }) => needTotal)
    .map((column) => ({ ...column, total: 0 }));

export const totalsOf = <R extends object>(
  columns: readonly ListColumn<R>[],
  rows: readonly R[],
): TotalledColumn<R>[] =>
  initTotalList(columns).map((column) => ({
    ...column,
    total: sumOf(rows, (row) => findPropValue(row, column.dataIndex ?? column.key)),
  }));
