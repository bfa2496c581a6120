/** Builds a workbook beside the page, which stays usable meanwhile. */
import exceljs from 'exceljs';
import type { SheetPiece } from './workbook';

const workbook = Object.assign(new exceljs.Workbook(), { creator: 'Web', lastModifiedBy: 'Web' });
let sheet: exceljs.Worksheet | undefined;

// The page hears of an error, but not of a promise that fails.
self.onmessage = ({ data }: MessageEvent<SheetPiece>) => void write(data).catch(reportError);

async function write(data: SheetPiece): Promise<void> {
  sheet ??= workbook.addWorksheet(data.sheetName);
  sheet.addRows(data.rows);
  if (!data.finish) return;
  const { merges, columns, headerRows } = data.finish;
  for (const [top, left, bottom, right] of merges) sheet.mergeCells(top, left, bottom, right);
  columns.forEach((settings, at) => {
    if (settings) Object.assign((sheet as exceljs.Worksheet).getColumn(at + 1), settings);
  });
  for (let number = 1; number <= headerRows; number += 1) {
    const header = sheet.getRow(number);
    header.font = { bold: true };
    header.alignment = { horizontal: 'center', vertical: 'middle' };
  }
  sheet.views = [{ state: 'frozen', ySplit: headerRows }];
  const file = await workbook.xlsx.writeBuffer();
  self.postMessage(file);
}
