/** Stored values as their readers see them: codes as names, ids as persons, amounts and dates in their form. */
import { cloneDeep, set } from 'lodash-es';
import type { FieldSchema, TemplateRecord } from '@/admin/templates/types';
import { findPropValue } from '@/core/expressions';
import { dispatch, getState } from '@/core/store';
import type { WidgetClass } from '@/forms/contract';
import { findWidget, loadWidgets } from '@/forms/registry';
import { widgetPropsOf } from '@/forms/sysDocument/cells';
import type { ListHandle, ListRow } from '../contract';
import type { ColumnField } from '../fields';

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
export function transformValue({ value, currentSchema, row, component }: ValueToShow): string | Promise<string> {
  const widget = findWidget(currentSchema.uiSchema?.uiWidget?.widgetName ?? 'InputWidget');
  const { definition } = (widget ?? {}) as Partial<WidgetClass>;
  if (!definition || isEmpty(value)) return plainText(value);
  const list = { props: {}, state: {}, ...component } as ListHandle;
  const field = { name: '', dataIndex: '', ...currentSchema } as ColumnField;
  const props = widgetPropsOf({ field, list, row: row as ListRow, value, isEditable: false });
  if (definition.plainText) return asPlainText(definition.plainText(value, props));
  const shown = definition.asText?.(value, props);
  return typeof shown === 'string' || typeof shown === 'number' ? String(shown) : plainText(value);
}

/** A record in the place of a text stays readable, and no record reaches a workbook, where it could be a formula. */
const asPlainText = (shown: unknown): string | Promise<string> =>
  shown instanceof Promise ? shown.then(plainText) : plainText(shown);

const isEmpty = (value: unknown) => value === undefined || value === null || value === '';

function plainText(value: unknown): string {
  if (isEmpty(value)) return '';
  if (Array.isArray(value)) return value.map(plainText).join('、');
  return typeof value === 'object' ? JSON.stringify(value) : String(value);
}

interface RowToShow {
  /** The fields by name. */
  schema: Record<string, FieldSchema>;
  data: ListRow;
  /** Where each field's value lies in the row. */
  locations: Record<string, string>;
  keys: readonly string[];
  component?: object;
}

/** Puts the texts of the named values in the place of the values, in the row itself. */
export async function transformParamData({ schema, data, locations, keys, component }: RowToShow): Promise<ListRow> {
  const before = cloneDeep(data);
  const { params } = getState();
  for (const key of keys) {
    const [place, currentSchema] = [locations[key], schema[key]];
    if (!place || !currentSchema) continue;
    const value = findPropValue(before, place);
    set(data, place, await transformValue({ value, currentSchema, params, row: before, component }));
  }
  return data;
}

interface RowsToShow extends Pick<RowToShow, 'locations' | 'keys' | 'component'> {
  schema: TemplateRecord;
  dataSource: readonly ListRow[];
}

/** Copies of the rows with texts for values. A row that can't be converted keeps its values; `onFailure` hears of it. */
export async function transformParamDataSource(
  { schema, dataSource, ...how }: RowsToShow,
  onFailure: (row: ListRow) => void = () => undefined,
): Promise<ListRow[]> {
  const { schema: fields } = schema.content;
  await Promise.all([dispatch({ type: 'params/getSchemaParam', schema: fields }), loadWidgets(fields)]);
  const converted: ListRow[] = [];
  for (const row of dataSource) {
    try {
      converted.push(await transformParamData({ ...how, schema: fields.properties ?? {}, data: cloneDeep(row) }));
    } catch (error) {
      console.error(error, 'transformParamData:data=', row);
      converted.push(row);
      onFailure(row);
    }
  }
  return converted;
}
