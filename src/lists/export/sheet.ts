/** Writes a list into a sheet: its headers, grouped as on the screen, and its rows as texts. */

import { configOf } from '@/admin/templates/fields';
import { leavesOf } from '@/components/table/layout';
import { findPropValue } from '@/core/expressions';
import { readCustomerNames } from '@/core/lookups';
import { roundTo } from '@/core/money';
import { englishIfKnown, getColumnWidth } from '@/core/utilsI18n';
import { isShowField, labelOf, mergeColumns } from '@/engine';
import { readable } from '@/engine/columns/cells';
import { transformValue } from '@/engine/columns/cellText';
import { type ColumnField, generateDataIndexesInSchema } from '@/engine/columns/columnFields';
import type { Cell, Worksheet } from '@/files/workbook';
import type { ListColumn, ListHandle, ListRow } from '../contract';

export type CellValue = string | number;
type ExportedList = Pick<ListHandle, 'props' | 'state'>;

/** What the writer needs of a sheet. Positions are counted from 1, but the place of a new row from 0. */
export interface SheetTarget {
  addRow(values: CellValue[], index: number): unknown;
  getRow(number: number): { eachCell(style: (cell: CellStyle, column: number) => void): void };
  mergeCells(top: number, left: number, bottom: number, right: number): void;
  getColumn(number: number): { width?: number };
  /**
   * Shows the numbers of a column in a format, from a row on. Where this is missing, amounts are written as texts;
   * otherwise they stay numbers that look the same, so that they can be summed.
   */
  formatColumn?(number: number, numFmt: string, firstRow: number): void;
}

type CellStyle = Partial<Pick<Cell, 'font' | 'alignment'>>;

/** A sheet of a workbook that is built in the page. */
export const onWorksheet = (sheet: Worksheet): SheetTarget => ({
  addRow: (values) => sheet.addRow(values),
  getRow: (number) => ({ eachCell: (style) => sheet.getRow(number).eachCell((cell, at) => style(cell, at)) }),
  mergeCells: (...corners) => sheet.mergeCells(...corners),
  getColumn: (number) => sheet.getColumn(number),
  // Cell by cell, since other parts of the sheet may stand above.
  formatColumn(number, numFmt, firstRow) {
    for (let row = firstRow; row <= sheet.rowCount; row += 1) sheet.getCell(row, number).numFmt = numFmt;
  },
});

interface WriteOptions {
  /** The rows on show when absent. */
  rows?: readonly ListRow[];
  /** Rows that stand in the sheet already. */
  rowsAbove?: number;
  onProgress?: (written: number, total: number) => void;
}

/** Answers how many rows hold a value that could not be converted; it stands in the sheet as it is stored. */
export async function exportListDataToSheet(
  list: ExportedList,
  target: SheetTarget,
  { rows = list.state.dataSource, rowsAbove = 0, onProgress }: WriteOptions = {},
): Promise<number> {
  await readCustomerNames({ rows: rows.map((row) => row.content?.formData ?? row) });
  const columns = exportedColumns(list);
  const fields = leavesOf(columns).map(({ field }) => field as ColumnField);
  const headerRows = writeHeaders(target, columns, rowsAbove);
  fields.forEach((field, at) => {
    target.getColumn(at + 1).width = Math.max(10, Number(getColumnWidth({ uiConfig: configOf(field) })) / 7 || 0);
  });

  // What the list takes in again keeps the names that are stored.
  const isImported = list.state.schema?.listSchema?.buttons?.some(({ onClick }) => onClick === 'doImportExcel');
  const formats = fields.map(() => new Set<string>());
  const faulty = new Set<ListRow>();
  const cellOf = async (field: ColumnField, row: ListRow, at: number): Promise<CellValue> => {
    const value = findPropValue(row, field.dataIndex);
    try {
      const shown = isImported ? value : readable({ field, list, row, value });
      const word = await transformValue({ value: shown, currentSchema: field, row, component: list });
      const text = configOf(field).isState && !isImported ? englishIfKnown(word) : word;
      if (!target.formatColumn || typeof value !== 'number' || !isRounded(text, value)) return text;
      formats[at]?.add(formatOf(text));
      return value;
    } catch (error) {
      console.error(error, 'transformParamData:data=', row);
      faulty.add(row);
      return typeof value === 'number' ? value : String(value ?? '');
    }
  };

  const rest = pauses();
  for (const [at, row] of rows.entries()) {
    const cells = await Promise.all(fields.map((field, column) => cellOf(field, row, column)));
    target.addRow(cells, rowsAbove + headerRows + at);
    if (await rest()) onProgress?.(at + 1, rows.length);
  }
  formats.forEach((ofColumn, at) => {
    const numFmt = commonFormat(ofColumn);
    if (numFmt) target.formatColumn?.(at + 1, numFmt, rowsAbove + headerRows + 1);
  });
  return faulty.size;
}

const decimalsOf = (text: string): number => (text.includes('.') ? text.length - text.indexOf('.') - 1 : 0);

/** Whether a text is the number itself, perhaps with fewer decimals. */
const isRounded = (text: string, value: number): boolean =>
  text !== '' && Number(text.replaceAll(',', '')) === roundTo(value, decimalsOf(text));

/** "1,234.50" as a number format. */
const formatOf = (text: string): string => {
  const decimals = decimalsOf(text);
  return (text.includes(',') ? '#,##0' : '0') + (decimals ? `.${'0'.repeat(decimals)}` : '');
};

/** Small amounts have no separators. Numbers with decimals of their own have no format in common: each shows its own. */
function commonFormat(formats: ReadonlySet<string>): string | undefined {
  const [longest, ...others] = [...formats].sort((one, other) => other.length - one.length);
  return others.every((other) => longest === `#,##${other}`) ? longest : undefined;
}

/** Lets the page draw and answer whenever the work has taken a while; true when it did. */
function pauses(patience = 12): () => Promise<boolean> {
  let since = performance.now();
  return async () => {
    if (performance.now() - since < patience) return false;
    await new Promise((resolve) => setTimeout(resolve));
    since = performance.now();
    return true;
  };
}

/** The columns that an export shows, under the common headers of the list. */
function exportedColumns(list: ExportedList): ListColumn[] {
  const { schema = {} } = list.state;
  const { listSchema } = schema;
  const displayColumns = listSchema?.exportDisplayColumns ?? listSchema?.displayColumns;
  const fields = generateDataIndexesInSchema({ ...schema, listSchema: { ...listSchema, displayColumns } });
  return mergeColumns({
    mergeColumns: listSchema?.mergeColumns,
    columns: fields
      .filter((field) => isShowField({ ...list.props, schema: field }, list))
      .map((field) => ({ key: field.name, title: labelOf({ schema: field, label: field.name }), field })),
  });
}

const depthOf = ({ children }: ListColumn): number => 1 + Math.max(0, ...(children ?? []).map(depthOf));

/** A header spreads over its columns, and down to the rows when nothing stands below it. */
function writeHeaders(target: SheetTarget, columns: ListColumn[], rowsAbove: number): number {
  const depth = Math.max(1, ...columns.map(depthOf));
  const texts = Array.from({ length: depth }, () => leavesOf(columns).map(() => ''));
  const merges: [top: number, left: number, bottom: number, right: number][] = [];
  const place = (column: ListColumn, level: number, left: number): number => {
    const width = leavesOf([column]).length;
    const [row, bottom] = [texts[level], column.children ? level : depth - 1];
    if (row) row[left] = String(column.title ?? '');
    if (width > 1 || bottom > level) merges.push([level + 1, left + 1, bottom + 1, left + width]);
    column.children?.reduce((at, child) => place(child, level + 1, at), left);
    return left + width;
  };
  columns.reduce((at, column) => place(column, 0, at), 0);

  texts.forEach((row, level) => {
    target.addRow(row, rowsAbove + level);
    target.getRow(rowsAbove + level + 1).eachCell((cell) => {
      cell.font = { bold: true };
      cell.alignment = { horizontal: 'center', vertical: 'middle' };
    });
  });
  for (const [top, left, bottom, right] of merges) target.mergeCells(rowsAbove + top, left, rowsAbove + bottom, right);
  return depth;
}
