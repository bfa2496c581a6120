/** The helpers that forms, lists and widgets share. */
import { ResizeableTitle } from '@/components/table/ResizeableTitle';
import { generateId } from '@/core/ids';
import { numFormat } from '@/core/money';
import { generateButtonsFromSchema } from './buttons';
import { generateColumnsFromSchema, mergeColumns } from './columns/columns';
import { updateCellValue } from './columns/updateCellValue';
import { getRef, setState } from './component';
import { Debugger } from './Debugger';
import { initDefaultValue } from './defaults';
import { getFormItemProps } from './formItem';
import { afterQuery } from './rules/afterQuery';
import { getSchemaValue } from './schemaValue';
import { getReadonlyPage, isHorizontalLayout, isShowField } from './shown';
import { renderVersionDifferentContent } from './versions';

export { actionsColumn } from './columns/actionsColumn';
export { RowsForm } from './columns/cells';
export { accessTo, type ColumnList, OPERATION, SELECTION, selectionColumn } from './columns/columns';
export { labelOf } from './formItem';
/**
 * These are imported first and exported here, not passed straight through like the ones above,
 * because sysDocument below needs them as local names too.
 */
export {
  afterQuery,
  generateButtonsFromSchema,
  generateColumnsFromSchema,
  generateId,
  getFormItemProps,
  getReadonlyPage,
  getRef,
  getSchemaValue,
  initDefaultValue,
  isHorizontalLayout,
  isShowField,
  mergeColumns,
  numFormat,
  ResizeableTitle,
  renderVersionDifferentContent,
  setState,
  updateCellValue,
};

/**
 * The same functions as members of one object, for callers that look a helper up by name. The
 * shorthand makes each import's name its key, so renaming an import renames the member as well.
 * Debugger can be had only here, while labelOf, RowsForm and the others passed straight through
 * above are not members; a new helper has to be added to both lists to be found both ways.
 */
export const sysDocument = {
  Debugger,
  setState,
  getRef,
  getSchemaValue,
  numFormat,
  getFormItemProps,
  renderVersionDifferentContent,
  initDefaultValue,
  generateButtonsFromSchema,
  ResizeableTitle,
  generateId,
  generateColumnsFromSchema,
  isShowField,
  getReadonlyPage,
  afterQuery,
  isHorizontalLayout,
  mergeColumns,
  updateCellValue,
};
