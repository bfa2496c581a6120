import type { ReactNode } from 'react';
import { widgetNameOf } from '@/admin/templates/fields';
import type { FieldSchema } from '@/admin/templates/types';
import { toTheMinute } from '@/core/clock';
import type { FormValues } from '@/core/documents';
import { englishNameIn, nameSeparator, partedIn } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { RefData, WidgetClass } from './contract';
import { findWidget } from './registry';

interface FieldTextProps {
  name: string;
  field: FieldSchema;
  formData: FormValues;
  refData: RefData;
}

/** What a field of a record reads as, outside of its form and of lists. */
export function FieldText({ name, field, formData, refData }: FieldTextProps): ReactNode {
  const { definition } = (findWidget(widgetNameOf(field) ?? 'InputWidget') ?? {}) as Partial<WidgetClass>;
  const value = formData[name];
  const changes = { onChange: () => undefined, rootOnChange: () => undefined };
  const data = { formData, rootFormData: formData, parentFormData: formData, refData };
  return (
    definition?.asText?.(value, { schema: field, id: name, label: name, value, ...data, ...changes }) ??
    plainText(partedIn(name, englishNameIn(formData, name) ?? value))
  );
}

/** What no widget draws. A record in the place of a text stays readable. */
export function plainText(value: unknown): string {
  if (isEmptyValue(value)) return '';
  if (Array.isArray(value)) return value.map(plainText).join(nameSeparator());
  return typeof value === 'object' ? JSON.stringify(value) : toTheMinute(String(value));
}
