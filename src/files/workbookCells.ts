/** Sheets and cells as pages and the server write and read them; the library behind them isn't loaded for that. */
import type { Cell, CellValue, Workbook, Worksheet } from 'exceljs';
import { withoutNoise } from '@/core/money';

/** Sheet names must be short and free of some characters, and no quotation mark stands at their ends. */
export const sheetName = (name: string): string =>
  name
    .replace(/[\\/?*[\]:]/g, ' ')
    .slice(0, 31)
    .replace(/^'|'$/g, ' ') || 'Sheet';

/** Adds a sheet of that name, with a number behind it when another sheet has the name already. */
export function addSheet(workbook: Workbook, name: string): Worksheet {
  const allowed = sheetName(name);
  const taken = new Set(workbook.worksheets.map((sheet) => sheet.name.toLowerCase()));
  let free = allowed;
  for (let number = 2; taken.has(free.toLowerCase()); number++) free = `${allowed.slice(0, 26)} (${number})`;
  return workbook.addWorksheet(free);
}

const NARROWEST = 10;
const WIDEST = 60;

/** Makes every column as wide as its longest text, within limits. */
export function adjustSheetColumnsWidth(sheet: Worksheet): void {
  for (let number = 1; number <= sheet.columnCount; number++) {
    const column = sheet.getColumn(number);
    let width = NARROWEST;
    column.eachCell((cell) => {
      // A merged title spreads over its neighbours.
      if (!cell.isMerged) width = Math.max(width, widthOf(textOf(cell)) + 2);
    });
    column.width = Math.min(width, WIDEST);
  }
}

/** Up to the last cell that says something: a colour alone may reach the last of 16,384 columns. */
export function sizeOf(sheet: Worksheet): { rows: number; columns: number } {
  const size = { rows: 0, columns: 0 };
  sheet.eachRow((row, number) => {
    size.rows = number;
    row.eachCell((_, column) => {
      size.columns = Math.max(size.columns, column);
    });
  });
  return size;
}

/** What a cell says. The library's own text fails for merged cells without a value, and for links and errors. */
export function textOf({ master: { value, result } }: Cell): string {
  return textIn(value && typeof value === 'object' && isFormula(value) ? result : value);
}

const isFormula = (value: object) => 'formula' in value || 'sharedFormula' in value;

function textIn(value: CellValue): string {
  if (value === null || value === undefined) return '';
  // Workbooks keep dates without a time zone.
  if (value instanceof Date)
    return value
      .toISOString()
      .slice(0, 19)
      .replace('T', ' ')
      .replace(/( 00:00)?:00$/, '');
  // The file keeps 10340.279999999999 where the sheet shows 10340.28.
  if (typeof value === 'number') return String(withoutNoise(value));
  if (typeof value !== 'object') return String(value);
  if ('richText' in value) return value.richText.map(({ text }) => text).join('');
  if ('error' in value) return value.error;
  return 'text' in value ? textIn(value.text) : '';
}

/** Chinese characters take two places. */
const widthOf = (text: string) =>
  Math.max(...text.split('\n').map((line) => line.length + (line.match(/[\u2E80-\uFFFF]/g)?.length ?? 0)));
