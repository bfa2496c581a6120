import type { BusinessDocument, FormValues } from '@/core/documents';
import { findPropValue } from '@/core/expressions';
import type { FieldProps } from '@/forms/widgets/parts/settings';

interface Mapping {
  /** The picked document. */
  item: Partial<BusinessDocument>;
  /** Target fields and the paths of their values; then nothing else is copied. */
  mapValues?: Readonly<Record<string, string>> | null;
  excludeKeys?: readonly string[];
  /** Target fields and the fields whose values move there, one after the other. */
  keyMapping?: Readonly<Record<string, string>>;
  [further: string]: unknown;
}

const isEmpty = (value: unknown) => !value && value !== 0;
const trimmed = (value: unknown) => (typeof value === 'string' ? value.trim() : value);

/** Lays values over the record that holds a field: over the row, for a field in a row. */
export const fillRecord = ({ recordOnChange, rootOnChange }: FieldProps, values: FormValues): void =>
  (recordOnChange ?? rootOnChange)(values);

/** The values that a picked document brings into the form. */
export function doMapValues({ item, mapValues, excludeKeys = [], keyMapping = {} }: Mapping): FormValues {
  const { formData } = item.content ?? {};
  if (mapValues) {
    const valueAt = (path: string) => {
      const own = path === 'id' || path === 'uniqueId' ? undefined : findPropValue(formData, path);
      return trimmed(isEmpty(own) ? findPropValue(item, path) : own);
    };
    return Object.fromEntries(Object.entries(mapValues).map(([target, path]) => [target, valueAt(path)]));
  }
  const values: FormValues = { ...formData };
  for (const key of excludeKeys) delete values[key];
  for (const [target, source] of Object.entries(keyMapping)) {
    const value = values[source];
    if (value === undefined || value === null) continue;
    delete values[source];
    values[target] = trimmed(value);
  }
  return values;
}
