/** The one way to workbook files. The library behind them loads with the first workbook. */
import type { Cell, CellValue, Workbook, Worksheet } from 'exceljs';
import { saveAs } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { addSheet, adjustSheetColumnsWidth } from './workbookCells';

export * from './workbookCells';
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
