import type { DocumentSchema } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import type { HelperComponent } from '@/core/expressions';
import { trStr } from '@/core/utilsI18n';
import { isShowField } from '../sysDocument/shown';

const DISPLAYS = new Set(['DisplayWidget', 'RefDisplayWidget']);

/** The message of the first row of an inner list that lacks a required value, or nothing. 0 is a value. */
export function missingInRows(
  formData: FormValues,
  { properties = {} }: DocumentSchema,
  component: HelperComponent,
): string | undefined {
  for (const [name, rows] of Object.entries(formData)) {
    const { properties: fields, required } = properties[name]?.items ?? {};
    if (!Array.isArray(rows) || !fields || !required) continue;
    const checked = Object.entries(fields).filter(
      ([field, { type, uiSchema }]) =>
        required.includes(field) && type !== 'array' && !DISPLAYS.has(uiSchema?.uiWidget?.widgetName ?? ''),
    );
    for (const row of rows as FormValues[]) {
      const missing = checked.find(
        ([field, schema]) =>
          isMissing(row[field]) &&
          isShowField({ ...component.props, schema, rootFormData: row, parentFormData: formData }, component),
      );
      if (missing) return `${trStr(missing[1].description || missing[1].group || '')}${trStr('不能为空')}！`;
    }
  }
  return undefined;
}

const isMissing = (value: unknown) => !value && value !== 0;
