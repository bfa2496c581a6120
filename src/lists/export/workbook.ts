/** Saves all rows of a search as a workbook. The workbook is built in a worker, row by row as the texts are ready. */
import { trStr } from '@/core/utilsI18n';
import { saveXlsx } from '@/files/workbook';
import type { ListRow } from '../contract';
import type { QueryListController, ShowProgress } from '../QueryListController';
import { type CellValue, exportListDataToSheet, type SheetTarget } from './sheet';

type Merge = [top: number, left: number, bottom: number, right: number];

export interface SheetPiece {
  sheetName: string;
  rows: CellValue[][];
  finish?: { merges: Merge[]; columns: { width?: number; numFmt?: string }[]; headerRows: number };
}

const PORTION = 500;

interface ExportedRows {
  rows: readonly ListRow[];
  fileName: string;
  sheetName: string;
}

/** Answers how many rows hold a value that could not be converted. */
export async function saveListAsWorkbook(
  list: QueryListController,
  { rows, fileName, sheetName }: ExportedRows,
  show: ShowProgress,
): Promise<number> {
  const worker = new Worker(new URL('./workbook.worker.ts', import.meta.url), { type: 'module' });
  try {
    const file = new Promise<ArrayBuffer>((resolve, reject) => {
      worker.onmessage = ({ data }: MessageEvent<ArrayBuffer>) => resolve(data);
      worker.onerror = ({ message }) =>
        reject(
          new Error(
            trStr('导出失败，请重试', 'The export failed, please try again') + (message ? ` (${message})` : ''),
          ),
        );
    });
    // A worker that fails early is noticed when the file is waited for.
    file.catch(() => undefined);
    let ready: CellValue[][] = [];
    const merges: Merge[] = [];
    const columns: { width?: number; numFmt?: string }[] = [];
    let headerRows = 0;
    const send = (finish?: SheetPiece['finish']) => {
      worker.postMessage({ sheetName, rows: ready, finish } satisfies SheetPiece);
      ready = [];
    };
    const target: SheetTarget = {
      addRow(values) {
        ready.push(values);
        if (ready.length >= PORTION) send();
      },
      getRow: (number) => {
        headerRows = number;
        return { eachCell: () => undefined };
      },
      mergeCells: (...merge) => merges.push(merge),
      getColumn: (number) => {
        columns[number - 1] ??= {};
        return columns[number - 1] as object;
      },
      formatColumn(number, numFmt) {
        columns[number - 1] = { ...columns[number - 1], numFmt };
      },
    };
    const faulty = await exportListDataToSheet(list, target, { rows, onProgress: show });
    send({ merges, columns, headerRows });
    saveXlsx(await file, fileName);
    return faulty;
  } finally {
    worker.terminate();
  }
}
