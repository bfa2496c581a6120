/** Writes a list into a sheet: its headers, grouped as on the screen, and its rows as texts. */
import type { Cell, Worksheet } from 'exceljs';
import { configOf } from '@/admin/templates/fields';
import { findPropValue } from '@/core/expressions';
import { getColumnWidth } from '@/core/utilsI18n';
import { isShowField, labelOf, mergeColumns } from '@/forms/sysDocument';
import { transformValue } from '@/forms/sysDocument/cellText';
import { type ColumnField, generateDataIndexesInSchema, leavesOf } from '@/forms/sysDocument/columnFields';
import type { ListColumn, ListHandle, ListRow } from '../contract';

export type CellValue = string | number;
type ExportedList = Pick<ListHandle, 'props' | 'state'>;

/** What the writer needs of a sheet. Positions are counted from 1, but the place of a new row from 0. */
export interface SheetTarget {
  addRow(values: CellValue[], index: number): unknown;
  getRow(number: number): { eachCell(style: (cell: CellStyle, column: number) => void): void };
  mergeCells(top: number, left: number, bottom: number, right: number): void;
  getColumn(number: number): { width?: number; numFmt?: string };
}

type CellStyle = Partial<Pick<Cell, 'font' | 'alignment'>>;

/** A sheet of a workbook that is built in the page. */
export const onWorksheet = (sheet: Worksheet): SheetTarget => ({
  addRow: (values) => sheet.addRow(values),
  getRow: (number) => ({ eachCell: (style) => sheet.getRow(number).eachCell((cell, at) => style(cell, at)) }),
  mergeCells: (...corners) => sheet.mergeCells(...corners),
  getColumn: (number) => sheet.getColumn(number),
});

interface WriteOptions {
  /** The rows on show when absent. */
  rows?: readonly ListRow[];
  /** Rows that stand in the sheet already. */
  rowsAbove?: number;
  /** Amounts as texts too; otherwise they stay numbers that look the same, so that they can be summed. */
  onlyTexts?: boolean;
  onProgress?: (written: number, total: number) => void;
}

/** Answers how many rows hold a value that could not be converted; it stands in the sheet as it is stored. */
export async function exportListDataToSheet(
  list: ExportedList,
  target: SheetTarget,
  { rows = list.state.dataSource, rowsAbove = 0, onlyTexts, onProgress }: WriteOptions = {},
): Promise<number> {
  const columns = exportedColumns(list);
  const fields = leavesOf(columns).map(({ field }) => field as ColumnField);
  const headerRows = writeHeaders(target, columns, rowsAbove);
  fields.forEach((field, at) => {
    target.getColumn(at + 1).width = Math.max(10, Number(getColumnWidth({ uiConfig: configOf(field) })) / 7 || 0);
  });

  const formatted = new Set<number>();
  const faulty = new Set<ListRow>();
  const cellOf = async (field: ColumnField, row: ListRow, at: number): Promise<CellValue> => {
    const value = findPropValue(row, field.dataIndex);
    try {
      const text = await transformValue({ value, currentSchema: field, row, component: list });
      if (onlyTexts || typeof value !== 'number' || Number(text.replaceAll(',', '')) !== value) return text;
      if (!formatted.has(at)) target.getColumn(at + 1).numFmt = formatOf(text);
      formatted.add(at);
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
  return faulty.size;
}

/** "1,234.50" as a number format. */
const formatOf = (text: string): string =>
  (text.includes(',') ? '#,##0' : '0') +
  (text.includes('.') ? `.${'0'.repeat(text.length - text.indexOf('.') - 1)}` : '');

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
