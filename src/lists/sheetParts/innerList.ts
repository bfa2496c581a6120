import type { DocumentSchema } from '@/admin/templates/types';
import type { SheetPart } from '@/files/workbook';
import type { ListRow } from '../contract';
import { exportListDataToSheet, onWorksheet } from '../export/sheet';
import { startState } from '../ListController';

interface Rows {
  props: { value?: readonly ListRow[]; schema: DocumentSchema };
}

/** Rows that are laid out by a schema; those of a form's field hold their values themselves. */
const innerList: SheetPart<unknown, Rows> = async (sheet, _, { props: { value = [], schema } }) => {
  const dataSource = value.map((row) => (row.content ? row : { ...row, content: { formData: row } }));
  const list = {
    props: {},
    state: { ...startState(), schema: schema.items ?? schema, dataSource },
  };
  await exportListDataToSheet(list, onWorksheet(sheet), { rowsAbove: sheet.rowCount });
};
export default innerList;
