/**
 * The defaults of all fields of a new document, so that those on tabs that nobody opened are stored too. Fields that
 * appear later set their own.
 */
import type { DocumentSchema } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import type { HelperComponent } from '@/core/expressions';
import { getDefaultValue } from '@/core/utils';
import { isEmptyValue } from '@/core/values';
import type { RefData, WidgetProps } from '@/engine/contract';
import { findDefinition } from '@/engine/registry';
import { isShowField } from '@/engine/shown';
import { entriesOf } from '../fields/FieldGrid';

interface NewDocument {
  schema: DocumentSchema;
  formData: FormValues;
  refData: RefData;
  /** The page that is about to show it. */
  component: HelperComponent;
}

/** A default may read those before it. */
export function withFieldDefaults({ schema, formData, refData, component }: NewDocument): FormValues {
  const data = { ...formData };
  for (const { name, schema: field } of entriesOf(schema)) {
    const { widgetName = '', uiConfig } = field.uiSchema?.uiWidget ?? {};
    const definition = findDefinition(widgetName);
    if (!isEmptyValue(data[name]) || !definition || definition.without?.includes('default')) continue;
    if (!definition.defaultOf && isEmptyValue(uiConfig?.defaultValue)) continue;
    const props = {
      ...component.props,
      schema: field,
      label: name,
      id: `root_${name}`,
      value: undefined,
      formData: data,
      rootFormData: data,
      rootSchema: schema,
      refData,
    } as unknown as WidgetProps;
    if (!isShowField({ ...props }, component)) continue;
    const value = definition.defaultOf ? definition.defaultOf(props) : getDefaultValue(uiConfig?.defaultValue, props);
    if (!isEmptyValue(value)) data[name] = value;
  }
  return data;
}
