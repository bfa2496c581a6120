/** Reports as files: workbooks with real numbers, and plain rows for other programs. */
import { multiply, numFormat } from '@/core/money';
import { saveAs } from '@/core/request';
import { englishIfKnown } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { addSheet, newWorkbook, saveWorkbook, type Worksheet } from '@/files/workbook';
import { columnAt, columnsOf, layoutOf, rowsOf } from '@/forms/grid/layout';
import type { SheetCell, SheetGrid } from '@/forms/grid/sheet';
import type { SheetPane } from './panes';
import { unitText } from './units';

interface Exported {
  panes: readonly SheetPane[];
  /** The unit of the amounts, which sheets name that ask for it. */
  unit?: string;
}

export async function exportSuite({ panes, unit }: Exported, fileName: string): Promise<void> {
  const workbook = await newWorkbook();
  for (const [at, { content }] of panes.entries()) {
    const { formData = {}, sheetData = [] } = content;
    const sheet = addSheet(workbook, `${at + 1}、${englishIfKnown(formData.name ?? '')}`);
    writeGrid(sheet, formData.needUnit === '1' ? withUnit(sheetData, unit) : sheetData);
  }
  await saveWorkbook(workbook, fileName);
}

const withUnit = (grid: SheetGrid, unit?: string): SheetGrid =>
  grid.map((row, at) => {
    return at === 1 ? row.with(1, { ...row[1], type: undefined, value: unitText(unit) }) : row;
  });

/** Without the column letters and the row numbers. */
function writeGrid(sheet: Worksheet, grid: SheetGrid): void {
  const layout = layoutOf(grid);
  const width = Math.max(...layout.map((row) => row.length));
  sheet.columns = Array.from({ length: width - 1 }, (_, at) => ({ width: at ? 20 : 30 }));
  for (const [i, row] of grid.entries()) {
    for (const [j, cell] of row.entries()) {
      const column = columnAt(layout, { i, j });
      if (!i || !column) continue;
      const written = sheet.getCell(i, column);
      written.value = writtenValue(cell);
      written.numFmt = '#,##0.00';
      written.alignment = { vertical: 'middle', horizontal: cell.textAlign };
      written.font = { bold: Boolean(cell.fontWeight) && cell.fontWeight !== 'normal' };
      const [down, across] = [rowsOf(cell) - 1, columnsOf(cell) - 1];
      if (down || across) sheet.mergeCells(i, column, i + down, column + across);
    }
  }
}

function writtenValue({ value, type, percent }: SheetCell): string | number | null {
  if (type !== 'number') return value ?? null;
  if (value === '') return value;
  const number = isEmptyValue(value) ? Number.NaN : multiply(value);
  if (Number.isNaN(number)) return typeof value === 'string' ? value : '-';
  return percent ? `${numFormat(multiply(number, 100), 2)}%` : number;
}

/** One row for each subject: the sheet, the subject and its figures. */
export function exportCsv(panes: readonly SheetPane[], fileName: string): void {
  const rows = panes.flatMap(({ content: { formData, sheetData = [] } }) =>
    sheetData.slice(1).map((row) => [formData?.name, ...row.slice(1).map(({ value }) => value)]),
  );
  const text = rows.map((row) => row.map(csvCell).join(',')).join('\r\n');
  // Spreadsheets take the text for Chinese of another kind without the mark.
  saveAs(new Blob([`\uFEFF${text}`], { type: 'text/csv' }), `${fileName}.csv`);
}

function csvCell(value: unknown): string {
  const text = String(value ?? '');
  // A text that begins like a formula would be run as one.
  const safe = typeof value === 'string' && /^[=+@-]/.test(text) && Number.isNaN(Number(text)) ? `'${text}` : text;
  return /[",\r\n]/.test(safe) ? `"${safe.replaceAll('"', '""')}"` : safe;
}
