import type { SheetPart } from '@/files/workbook';
import type { ListHandle, ListRow } from '../contract';
import { exportListDataToSheet, onWorksheet } from '../export/sheet';

interface Options {
  /** The rows on show when absent. */
  rows?: readonly ListRow[];
  /** Draws thin lines around every cell. */
  isBordered?: boolean;
}

const thin = { style: 'thin' } as const;
const border = { top: thin, left: thin, bottom: thin, right: thin };

/** A list by its export columns. */
const list: SheetPart<ListHandle, Options | undefined> = async (sheet, component, { rows, isBordered } = {}) => {
  const rowsAbove = sheet.rowCount;
  await exportListDataToSheet(component, onWorksheet(sheet), { rowsAbove, rows });
  if (!isBordered) return;
  for (const row of sheet.getRows(rowsAbove + 1, sheet.rowCount - rowsAbove) ?? []) {
    row.eachCell({ includeEmpty: true }, (cell) => {
      cell.border = border;
    });
  }
};
export default list;
