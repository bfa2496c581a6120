/** Stored values as their readers see them: codes as names, ids as persons, amounts and dates in their form. */
import { cloneDeep, set } from 'lodash-es';
import type { FieldSchema, TemplateRecord } from '@/admin/templates/types';
import { findPropValue } from '@/core/expressions';
import { dispatch, getState } from '@/core/store';
import { transformValue } from '@/engine/columns/cellText';
import { loadWidgets } from '@/engine/registry';
import type { ListRow } from '../contract';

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
