import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import type { HelperComponent } from '@/core/expressions';
import { trNotEmptyDefault, trStr } from '@/core/utilsI18n';
import { labelOf } from '@/engine/formItem';
import { isShowField } from '@/engine/shown';

const DISPLAYS = new Set(['DisplayWidget', 'RefDisplayWidget']);

/** The first row of an inner list that lacks a required value, if there is one. 0 is a value. */
export function missingInRows(
  formData: FormValues,
  { properties = {} }: DocumentSchema,
  component: HelperComponent,
): { list: string; row: FormValues; message: string } | undefined {
  const isShown = (schema: FieldSchema, data: { rootFormData: FormValues; parentFormData?: FormValues }) =>
    isShowField({ ...component.props, schema, ...data }, component);

  for (const [name, rows] of Object.entries(formData)) {
    const list = properties[name];
    const { properties: fields, required } = list?.items ?? {};
    // Nobody can complete the rows of a list that other answers have hidden.
    if (!list || !Array.isArray(rows) || !fields || !required || !isShown(list, { rootFormData: formData })) continue;
    const checked = Object.entries(fields).filter(
      ([field, { type, uiSchema }]) =>
        required.includes(field) && type !== 'array' && !DISPLAYS.has(uiSchema?.uiWidget?.widgetName ?? ''),
    );
    for (const row of rows as FormValues[]) {
      // The row's own form shows a field by the row's data, its column by those of the document. What one of them hides
      // can't be filled in there.
      const places = [{ rootFormData: row, parentFormData: formData }, { rootFormData: formData }];
      const missing = checked.find(
        ([field, schema]) => isMissing(row[field]) && places.every((data) => isShown(schema, data)),
      );
      if (!missing) continue;
      const [, schema] = missing;
      const label = schema.description ? labelOf({ schema }) : (trStr(schema.group) ?? '');
      return { list: name, row, message: trNotEmptyDefault(label) };
    }
  }
  return undefined;
}

const isMissing = (value: unknown) => !value && value !== 0;
