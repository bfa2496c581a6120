import { widgetNameOf } from '@/admin/templates/fields';
import type { FieldSchema } from '@/admin/templates/types';
import { isEmptyValue } from '@/core/values';
import type { ListHandle, ListRow } from '@/lists/contract';
import { plainText } from '../FieldText';
import { passwordNames, withoutPasswords } from '../passwords';
import { findDefinition } from '../registry';
import { widgetPropsOf } from './cells';
import type { ColumnField } from './columnFields';

interface ValueToShow {
  value: unknown;
  currentSchema: FieldSchema;
  row: ListRow | object;
  /** The screen that shows the value. */
  component?: object;
  /** The parameter items of the store. */
  params?: object;
}

/** The text of a value as a cell of a list shows it. */
export function transformValue({
  value: stored,
  currentSchema,
  row,
  component,
}: ValueToShow): string | Promise<string> {
  const value = withoutPasswords(stored, passwordNames(currentSchema));
  const definition = findDefinition(widgetNameOf(currentSchema) ?? 'InputWidget');
  if (!definition || isEmptyValue(value)) return plainText(value);
  const list = { props: {}, state: {}, ...component } as ListHandle;
  const field = { name: '', dataIndex: '', ...currentSchema } as ColumnField;
  const props = widgetPropsOf({ field, list, row: row as ListRow, value, isEditable: false });
  if (definition.plainText) return asPlainText(definition.plainText(value, props));
  const shown = definition.asText?.(value, props);
  return typeof shown === 'string' || typeof shown === 'number' ? String(shown) : plainText(value);
}

/** No record reaches a workbook, where it could be a formula. */
const asPlainText = (shown: unknown): string | Promise<string> =>
  shown instanceof Promise ? shown.then(plainText) : plainText(shown);
