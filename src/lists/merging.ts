/** Joins the cells of equal neighbours and shades the rows group by group. The column builder draws the marks. */
import { cloneDeep, isEqual } from 'lodash-es';
import { configOf } from '@/admin/templates/fields';
import type { DocumentSchema } from '@/admin/templates/types';
import { evaluateRule, findPropValue, orElse } from '@/core/expressions';
import { isEmptyValue } from '@/core/values';
import { type ColumnField, generateDataIndexesInSchema } from '@/engine/columns/columnFields';
import type { ListRow } from './contract';

interface MergeOptions<R> {
  dataSource: readonly R[];
  schema: DocumentSchema;
  isFrontendPagination?: boolean;
  hidePagination?: boolean;
  pagination?: { pageSize?: number };
  /** Cells that have something of their own to show, such as an earlier value. */
  isApart?: (row: ListRow, column: ColumnField) => boolean;
}

const MARK = '_rowSpan_';
const COLORS = ['#fff', '#f3fbfb'];

/**
 * A deep copy of the rows with a mark for each column: how many rows the cell spans, 0 where it is covered. Runs end
 * with their page, unless the list has no pages.
 */
export function generateColSpanInDataSource<R extends object = ListRow>(options: MergeOptions<R>): R[] {
  const { dataSource, schema, hidePagination, pagination, isApart = () => false } = options;
  const rows = dataSource.map(withoutMarks) as ListRow[];
  const columns = generateDataIndexesInSchema(schema);
  const size = (!hidePagination && pagination?.pageSize) || rows.length || 1;
  for (const column of columns) {
    const isRun = continuation(column);
    const continues: Continues = (first, next) =>
      isRun(first, next) && !isApart(first, column) && !isApart(next, column);
    for (let start = 0; start < rows.length; start += size)
      markRuns(rows.slice(start, start + size), column, continues);
  }
  shade(rows, schema);
  return rows as R[];
}

const withoutMarks = (row: object): object =>
  Object.fromEntries(Object.entries(cloneDeep(row)).filter(([key]) => !key.startsWith(MARK)));

type Continues = (first: ListRow, next: ListRow) => boolean;

function markRuns(page: ListRow[], { name }: ColumnField, continues: Continues): void {
  let first: ListRow | undefined;
  let length = 0;
  for (const row of page) {
    if (first && continues(first, row)) {
      length += 1;
      row[MARK + name] = 0;
    } else {
      first = row;
      length = 1;
    }
    first[MARK + name] = length;
  }
}

/**
 * Whether a row belongs to the run of an earlier one: its value is the same, or the column's own rule says so. Without a
 * rule numbers stay apart, since one amount for several rows would be read as their sum.
 */
function continuation(column: ColumnField): Continues {
  const { mergePrediction: rule, editableInList } = configOf(column);
  const { type } = column;
  const valueIn = (row: ListRow) => findPropValue(row, column.dataIndex);
  // What is typed into a joined cell would reach the first row only.
  if (!rule && (editableInList || type === 'number' || type === 'integer')) return () => false;
  if (!rule) {
    return (first, next) => {
      const [one, other] = [valueIn(first), valueIn(next)];
      if (isEmptyValue(one)) return isEmptyValue(other);
      return isEqual(one, other) && isEqual(identityIn(first, column), identityIn(next, column));
    };
  }
  return (first, next) => {
    const context = { currentData: valueIn(first), nextData: valueIn(next), formData: first, nextFormData: next };
    return Boolean(orElse(false, () => evaluateRule(rule, context)));
  };
}

/** Different ones may have the same name: "guarantorId" stands beside "guarantorName", "contractNum" beside "contractName". */
function identityIn(row: ListRow, { dataIndex }: ColumnField): unknown[] {
  const stem = /^(.+)Name$/.exec(dataIndex)?.[1];
  return stem ? ['Id', 'Code', 'No', 'Num'].map((end) => findPropValue(row, `${stem}${end}`)) : [];
}

/** Every group of joined cells in the given column has one colour, the next group the other. */
function shade(rows: ListRow[], { listSchema }: DocumentSchema): void {
  const { mergeConfig } = listSchema ?? {};
  if (!mergeConfig) return;
  const colors = mergeConfig.colors ?? COLORS;
  let group = 0;
  for (let at = 0; at < rows.length; group += 1) {
    const length = Number(rows[at]?.[MARK + mergeConfig.colorKey]) || 1;
    for (const row of rows.slice(at, at + length)) row.__color = colors[group % colors.length];
    at += length;
  }
}
