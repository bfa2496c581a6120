import { cloneDeep } from 'lodash-es';
import { computeSettings, findPropValue } from '@/core/expressions';

/**
 * A setting of a schema with the expressions at and below it computed. The context is the asking component, or
 * a record that holds more beside its `props` and `state`, such as the row of a cell. The schema stays as it is.
 */
export function getSchemaValue<T = unknown>(context: object, schema: object | undefined, path: string): T | undefined {
  const setting = findPropValue(schema, path);
  const isComputed = typeof setting === 'string' ? setting.startsWith('$') : typeof setting === 'object';
  if (!isComputed) return setting as T;
  return computeSettings({ setting: cloneDeep(setting) }, context).setting as T;
}
