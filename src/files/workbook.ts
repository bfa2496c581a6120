/** The one way to workbook files. The library behind them loads with the first workbook. */
import type { Cell, CellValue, Workbook, Worksheet } from 'exceljs';
import { withoutNoise } from '@/core/money';
import { saveAs } from '@/core/request';
import { trStr } from '@/core/utilsI18n';

export type { Cell, CellValue, Workbook, Worksheet };

export async function newWorkbook(): Promise<Workbook> {
  const { default: exceljs } = await import('exceljs');
  const now = new Date();
  return Object.assign(new exceljs.Workbook(), {
    creator: 'Web',
    lastModifiedBy: 'Web',
    created: now,
    modified: now,
    lastPrinted: now,
  });
}

/** Reads an xlsx file; rejects for anything else. */
export async function readWorkbook(file: Blob): Promise<Workbook> {
  const workbook = await newWorkbook();
  return workbook.xlsx.load(await file.arrayBuffer());
}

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

const XLSX = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';

/** Hands the content of a workbook file to the browser as a download; `fileName` without its extension. */
export const saveXlsx = (content: BlobPart, fileName: string): void =>
  saveAs(new Blob([content], { type: XLSX }), `${fileName}.xlsx`);

export async function saveWorkbook(workbook: Workbook, fileName: string): Promise<void> {
  saveXlsx(await workbook.xlsx.writeBuffer(), fileName);
}

/** Rows on their way to a workbook that is built beside the page; the last ones come with what completes the sheet. */
export interface SheetPiece {
  sheetName: string;
  rows: (string | number)[][];
  finish?: {
    merges: [top: number, left: number, bottom: number, right: number][];
    columns: { width?: number; numFmt?: string }[];
    headerRows: number;
  };
}

/** Builds a workbook of many rows in a worker, so that the page stays usable. Whoever starts it stops it. */
export function startSheetWriter() {
  const worker = new Worker(new URL('./workbook.worker.ts', import.meta.url), { type: 'module' });
  const content = new Promise<ArrayBuffer>((resolve, reject) => {
    worker.onmessage = ({ data }: MessageEvent<ArrayBuffer>) => resolve(data);
    worker.onerror = ({ message }) =>
      reject(
        new Error(trStr('导出失败，请重试', 'The export failed, please try again') + (message ? ` (${message})` : '')),
      );
  });
  // A worker that fails early is noticed when the file is waited for.
  content.catch(() => undefined);
  return { content, write: (piece: SheetPiece) => worker.postMessage(piece), stop: () => worker.terminate() };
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

/**
 * Writes one part of a sheet below what is there already. A file `sheetParts/<kind>.ts` of any folder exports one as its
 * default: "form" writes a form's fields and values, "list" the rows of a list, "innerList" rows by a schema.
 */
export type SheetPart<C = unknown, O = unknown> = (sheet: Worksheet, component: C, options: O) => Promise<void> | void;

const parts = import.meta.glob<SheetPart>('/src/**/sheetParts/*.ts', { import: 'default' });

type Part = readonly [kind: string, component?: unknown, options?: unknown];
type Sheet = readonly [name: string, ...parts: Part[]];

/** `exportToXlsx('对账单', ['对账单', ['form', form], ['list', list]])` saves a workbook of forms and lists. */
export async function exportToXlsx(fileName: string, ...sheets: Sheet[]): Promise<void> {
  const workbook = await newWorkbook();
  for (const [name, ...content] of sheets) {
    const sheet = addSheet(workbook, name);
    for (const [kind, component, options] of content) {
      const path = Object.keys(parts).find((file) => file.endsWith(`/sheetParts/${kind}.ts`));
      const write = path && (await parts[path]?.());
      if (!write) throw new Error(`nothing writes the sheet part "${kind}"`);
      await write(sheet, component, options);
    }
    adjustSheetColumnsWidth(sheet);
  }
  await saveWorkbook(workbook, fileName);
}
