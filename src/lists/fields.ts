/** Where a list finds its fields: their order, their places in a row, and which of them are columns. */
import { merge, sortBy } from 'lodash-es';
import type { ColumnSchema, DocumentSchema, FieldSchema, UiConfig } from '@/admin/templates/types';
import type { ListColumn } from './contract';

export const configOf = (field: FieldSchema | undefined): UiConfig | undefined => field?.uiSchema?.uiWidget?.uiConfig;

/** Path of a field's value inside a row. */
export const placeOf = (name: string, field: FieldSchema | undefined): string =>
  configOf(field)?.fieldLocation || `content.formData.${name}`;

/** Fields in the order that the template gives them; those without a number keep their place behind the others. */
export const fieldsInOrder = ({ properties = {} }: DocumentSchema): [name: string, field: FieldSchema][] =>
  sortBy(Object.entries(properties), ([, field]) => field.orderNum ?? Number.POSITIVE_INFINITY);

/** The columns that hold values, without the common headers above them. */
export const leavesOf = <R>(columns: readonly ListColumn<R>[]): ListColumn<R>[] =>
  columns.flatMap((column) => (column.children ? leavesOf(column.children) : [column]));

/** A field as a column of the list, its own settings laid under those of the column. */
export type ColumnField = FieldSchema & { name: string; dataIndex: string };

/** The columns of a list, in order: the fields that `displayColumns` names. */
export function generateDataIndexesInSchema(schema: DocumentSchema): ColumnField[] {
  const { properties = {}, listSchema: { displayColumns = {} } = {} } = schema;
  const named = Object.entries(displayColumns).flatMap(([name, column]) => {
    const field = properties[name];
    return field ? [asColumn(name, field, column)] : [];
  });
  return sortBy(named, ({ orderNum }) => orderNum ?? Number.POSITIVE_INFINITY);
}

function asColumn(name: string, field: FieldSchema, column: ColumnSchema): ColumnField {
  const merged: FieldSchema = merge({}, field, column);
  return { ...merged, orderNum: column?.orderNum || field.orderNum, name, dataIndex: placeOf(name, merged) };
}
