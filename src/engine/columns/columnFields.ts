/** Where a list finds its fields: their places in a row, and which of them are columns. */
import { mergeWith } from 'lodash-es';
import { configOf, inOrder } from '@/admin/templates/fields';
import type { ColumnSchema, DocumentSchema, FieldSchema } from '@/admin/templates/types';

/** Path of a field's value inside a row. */
export const placeOf = (name: string, field: FieldSchema | undefined): string =>
  configOf(field).fieldLocation || `content.formData.${name}`;

/** A field as a column of the list, its own settings laid under those of the column. */
export type ColumnField = FieldSchema & { name: string; dataIndex: string };

/** The columns of a list, in order: the fields that `displayColumns` names. */
export function generateDataIndexesInSchema(schema: DocumentSchema): ColumnField[] {
  const { properties = {}, listSchema: { displayColumns = {} } = {} } = schema;
  const named = Object.entries(displayColumns).flatMap(([name, column]) => {
    const field = properties[name];
    return field ? [asColumn(name, field, column)] : [];
  });
  return inOrder(named, (column) => column);
}

function asColumn(name: string, field: FieldSchema, column: ColumnSchema): ColumnField {
  // A list of the column replaces that of the field; mixed, the two would be neither.
  const merged: FieldSchema = mergeWith({}, field, column, (_, value: unknown) =>
    Array.isArray(value) ? value : undefined,
  );
  return { ...merged, orderNum: column?.orderNum || field.orderNum, name, dataIndex: placeOf(name, merged) };
}
