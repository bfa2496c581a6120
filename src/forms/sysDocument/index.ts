/** The helpers that forms, lists and widgets share. */
import { generateId } from '@/core/ids';
import { numFormat } from '@/core/money';
import { afterQuery } from './afterQuery';
import { generateButtonsFromSchema } from './buttons';
import { generateColumnsFromSchema, mergeColumns } from './columns';
import { getRef, setState } from './component';
import { initDefaultValue } from './defaults';
import { getFormItemProps } from './formItem';
import { ResizeableTitle } from './ResizeableTitle';
import { getSchemaValue } from './schemaValue';
import { getReadonlyPage, isHorizontalLayout, isShowField } from './shown';
import { updateCellValue } from './updateCellValue';
import { renderVersionDifferentContent } from './versions';

export { RowsForm } from './cells';
export { accessTo, type ColumnList, OPERATION, SELECTION } from './columns';
export { labelOf } from './formItem';
/**
 * These are imported and then exported, because the object below needs them as local names; the
 * direct re-exports above bind no name in this module.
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
 * The helpers of the export list above as members of one object. Each member is the very function
 * or component of the named export, so both ways act alike. The two lists are kept by hand: a
 * helper added to one isn't in the other by itself. RowsForm, accessTo, OPERATION, SELECTION and
 * labelOf have named exports only.
 */
export const sysDocument = {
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
