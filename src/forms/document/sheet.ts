/** The form as a worksheet: labels and values side by side, as wide as their fields are on the screen. */

import { merge } from 'lodash-es';
import { configOf, fieldsInOrder, widgetNameOf } from '@/admin/templates/fields';
import { englishIfKnown } from '@/core/utilsI18n';
import { transformValue } from '@/engine/columns/cellText';
import { getFormItemProps } from '@/engine/formItem';
import { readable } from '@/engine/frame';
import { isShowField } from '@/engine/shown';
import type { Cell, Worksheet } from '@/files/workbook';
import { addSheet, adjustSheetColumnsWidth, newWorkbook, saveWorkbook } from '@/files/workbook';
import type { SysDocumentPage } from '../SysDocument';

export async function exportForm(page: SysDocumentPage): Promise<void> {
  const { schema, template } = page.state;
  await page.props.dispatch({ type: 'params/getSchemaParam', schema });
  // An empty title gives way to the page's code as well, which `??` would not do. The result names
  // both the sheet and the saved workbook.
  const title = englishIfKnown(template?.content.title ?? '') || page.state.code;
  const workbook = await newWorkbook();
  const sheet = addSheet(workbook, title);
  await exportFormDataToSheet(page, sheet);
  // The widths are adjusted once the rows are in, since they depend on the cells' contents.
  adjustSheetColumnsWidth(sheet);
  await saveWorkbook(workbook, title);
}

/**
 * A field that waits for its row to be written; `type` decides whether its value becomes a number
 * cell.
 */
interface SheetField {
  label: string;
  text: string;
  type?: string;
}

/**
 * Widths are counted in twelfths of a row. A field without a usable `colspan` takes 4, so three of
 * them fill one.
 */
const ROW = 12;
const THIRD = 4;

/** Writes the fields below what the sheet holds already and answers the number of rows. */
export async function exportFormDataToSheet(page: SysDocumentPage, sheet: Worksheet): Promise<number> {
  const { schema, refData } = page.state;
  // A deep copy, so that nothing done to the data during the export reaches the page's own.
  const data = merge({}, page.getFormData());
  let rows = 0;
  let pending: SheetField[] = [];
  let taken = 0;
  // Ends the current row. With nothing pending it does nothing, so the last call below adds no
  // empty row when the final field has just filled one.
  const write = () => {
    if (!pending.length) return;
    writeRow(sheet, pending);
    rows += 1;
    pending = [];
    taken = 0;
  };
  for (const [name, field] of fieldsInOrder(schema ?? {})) {
    if (widgetNameOf(field) === 'SysDocumentListWidget') continue;
    if (!isShowField({ ...page.props, schema: field, refData, rootFormData: data, formData: data }, page)) continue;
    // With widths 4, 4 and 6, the third would reach 14, so the first two are written and it starts
    // a new row with 6 taken. A field of 12 or more stands alone.
    const width = Number(configOf(field).colspan) || THIRD;
    // A field that doesn't fit any more begins the next row.
    if (taken + width > ROW) write();
    const { requireMessage: label } = getFormItemProps({ schema: field, label: name, refData });
    const value = readable(data[name], { formData: data, label: name, rootSchema: schema });
    const text = await transformValue({ value, currentSchema: field, row: data, component: page });
    pending.push({ label, text, type: field.type });
    taken += width;
    if (taken >= ROW) write();
  }
  write();
  return rows;
}

function writeRow(sheet: Worksheet, fields: readonly SheetField[]): void {
  // Each field fills two neighbouring cells. Cells count from 1, so field 0 has cells 1 and 2, and
  // field 1 has 3 and 4.
  const row = sheet.addRow(fields.flatMap(({ label, text }) => [label, text]));
  fields.forEach(({ text, type }, at) => {
    const [label, value] = [row.getCell(2 * at + 1), row.getCell(2 * at + 2)];
    for (const cell of [label, value]) frame(cell);
    label.font = { bold: true };
    // Leaves only this field's callback; the row's other fields are still formatted.
    if (type !== 'number') return;
    // A number may read as a word, such as that of a chosen item.
    const number = Number(text.replaceAll(',', ''));
    // "1,234.50" is stored as 1234.5 and shown with its separators again by the format, so the
    // sheet can calculate with it. Text that isn't a number stays as it is.
    value.value = Number.isNaN(number) ? text : number;
    value.numFmt = '#,##0.00';
    value.alignment = { horizontal: 'right' };
  });
}

function frame(cell: Cell): void {
  const line = { style: 'thin' } as const;
  cell.border = { top: line, left: line, bottom: line, right: line };
}
