import type { ComponentType } from 'react';
import type { WidgetClass, WidgetProps } from '@/engine/contract';
import { findWidget } from '@/engine/registry';
import { getSchemaType, isObject, type JsonSchema } from '../schema';
import type { Registry } from './registry';

export type FieldWidget = ComponentType<WidgetProps> & Partial<Pick<WidgetClass, 'definition'>>;

const NUMBERS = {
  number: 'InputNumberWidget',
  updown: 'UpDownWidget',
  range: 'RangeWidget',
  select: 'SelectWidget',
  radio: 'RadioWidget',
};

/** The short names by which fields ask for the widget of a type. */
export const widgetMap: Readonly<Record<string, Readonly<Record<string, string>>>> = {
  string: {
    text: 'InputWidget',
    password: 'PasswordWidget',
    email: 'EmailWidget',
    uri: 'URLWidget',
    textarea: 'TextAreaWidget',
    select: 'SelectWidget',
    radio: 'RadioWidget',
    color: 'ColorWidget',
    date: 'DateWidget',
    'date-time': 'DateTimeWidget',
    'alt-datetime': 'AltDateTimeWidget',
    file: 'FileWidget',
  },
  number: NUMBERS,
  integer: NUMBERS,
  boolean: { checkbox: 'CheckboxWidget', radio: 'RadioWidget', select: 'SelectWidget' },
  array: { select: 'SelectWidget', files: 'FileWidget' },
};

interface UiOptions {
  widget?: string;
  [option: string]: unknown;
}

/** A field's ui settings as one flat record; a widget named by the designer leaves nothing else to say. */
export function getUiOptions(uiSchema: JsonSchema['uiSchema'] = {}): UiOptions {
  const widget = uiSchema.uiWidget?.widgetName;
  if (widget) return { widget };
  const options: UiOptions = {};
  for (const [key, value] of Object.entries(uiSchema)) {
    if (!key.startsWith('ui:')) continue;
    if (key === 'ui:widget' && isObject(value)) {
      console.warn('Setting options via ui:widget object is deprecated, use ui:options instead');
      Object.assign(options, value.options, { widget: value.component });
    } else if (key === 'ui:options' && isObject(value)) Object.assign(options, value);
    else options[key.slice('ui:'.length)] = value;
  }
  return options;
}

/** The widget of that name, `registered` ones first; fails with a readable message when there is none. */
export function getWidget(schema: JsonSchema, name: string, registered: Registry['widgets'] = {}): FieldWidget {
  const type = getSchemaType(schema);
  const aliases = widgetMap[type];
  const found = registered[name] ?? findWidget(name) ?? (aliases?.[name] && findWidget(aliases[name]));
  if (found) return found as unknown as FieldWidget;
  throw new Error(aliases ? `No widget "${name}" for type "${type}"` : `No widget for type "${type}"`);
}
