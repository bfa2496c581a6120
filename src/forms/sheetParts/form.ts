import type { SheetPart } from '@/files/workbook';
import { exportFormDataToSheet } from '../document/sheet';
import type { SysDocumentPage } from '../SysDocument';

/** The fields of a form page in a workbook that holds several parts. */
const form: SheetPart<SysDocumentPage> = async (sheet, page) => void (await exportFormDataToSheet(page, sheet));
export default form;
