/** Saves all rows of a search as a workbook, which is built beside the page, row by row as the texts are ready. */
import { type SheetPiece, saveXlsx, startSheetWriter } from '@/files/workbook';
import type { ListRow } from '../contract';
import type { QueryListController, ShowProgress } from '../QueryListController';
import { exportListDataToSheet, type SheetTarget } from './sheet';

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
  const writer = startSheetWriter();
  try {
    let ready: SheetPiece['rows'] = [];
    const rest: Required<SheetPiece>['finish'] = { merges: [], columns: [], headerRows: 0 };
    const send = (finish?: SheetPiece['finish']) => {
      writer.write({ sheetName, rows: ready, finish });
      ready = [];
    };
    const target: SheetTarget = {
      addRow(values) {
        ready.push(values);
        if (ready.length >= PORTION) send();
      },
      getRow: (number) => {
        rest.headerRows = number;
        return { eachCell: () => undefined };
      },
      mergeCells: (...merge) => rest.merges.push(merge),
      getColumn: (number) => {
        const column = rest.columns[number - 1] ?? {};
        rest.columns[number - 1] = column;
        return column;
      },
      formatColumn(number, numFmt) {
        rest.columns[number - 1] = { ...rest.columns[number - 1], numFmt };
      },
    };
    const faulty = await exportListDataToSheet(list, target, { rows, onProgress: show });
    send(rest);
    saveXlsx(await writer.content, fileName);
    return faulty;
  } finally {
    writer.stop();
  }
}
