import type { SheetPart } from '@/files/workbook';
import type { ListHandle } from '../contract';
import { exportListDataToSheet, onWorksheet } from '../export/sheet';

/** The export columns of a list and the rows that it shows. */
const list: SheetPart<ListHandle> = async (sheet, component) => {
  await exportListDataToSheet(component, onWorksheet(sheet), { rowsAbove: sheet.rowCount });
};
export default list;
