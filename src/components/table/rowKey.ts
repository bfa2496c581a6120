import { findPropValue } from '@/core/expressions';
import type { RowKey } from '@/lists/contract';

/** A field path of the row, or a function of the row. */
export type RowKeyRule<R> = string | ((row: R) => RowKey);

/** Gives the key of a row: what the rule finds, else the row's place, else the row itself as text. */
export function createRowUniqueKeyGetter<R extends object>(rowKey: RowKeyRule<R>): (row: R, index?: number) => RowKey {
  const find = finder(rowKey);
  return (row, index) => [find(row), index].find(isKey) ?? JSON.stringify(row);
}

const isKey = (key: RowKey | undefined): key is RowKey => key !== undefined && key !== null && key !== '';

function finder<R extends object>(rowKey: RowKeyRule<R>): (row: R) => RowKey | undefined {
  if (typeof rowKey === 'function') return rowKey;
  if (typeof rowKey === 'string') return (row) => findPropValue(row, rowKey) as RowKey | undefined;
  console.error('不支持的rowKey类型', typeof rowKey);
  return () => undefined;
}
