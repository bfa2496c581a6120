/*
 * Appends a list to a worksheet below its present rows and, if asked, borders the cells that were
 * added.
 */
import type { SheetPart } from '@/files/workbook';
import type { ListHandle, ListRow } from '../contract';
import { exportListDataToSheet, onWorksheet } from '../export/sheet';
import type { QueryListController } from '../QueryListController';

interface Options {
  /** All rows of the list's search when absent. */
  rows?: readonly ListRow[];
  /** Draws thin lines around every cell. */
  isBordered?: boolean;
}

const thin = { style: 'thin' } as const;
const border = { top: thin, left: thin, bottom: thin, right: thin };

type List = ListHandle & Partial<Pick<QueryListController, 'collectRows'>>;

/** A list by its export columns. */
const list: SheetPart<List, Options | undefined> = async (sheet, component, { rows, isBordered } = {}) => {
  // Taken before the export adds rows: if the count goes from 5 to 8, the border loop starts at
  // row 6 and covers 3 rows.
  const rowsAbove = sheet.rowCount;
  const written = rows ?? (await component.collectRows?.());
  await exportListDataToSheet(component, onWorksheet(sheet), { rowsAbove, rows: written });
  if (!isBordered) return;
  for (const row of sheet.getRows(rowsAbove + 1, sheet.rowCount - rowsAbove) ?? []) {
    // Without `includeEmpty`, cells that hold no value would be skipped and the grid would have
    // gaps.
    row.eachCell({ includeEmpty: true }, (cell) => {
      cell.border = border;
    });
  }
};
export default list;
