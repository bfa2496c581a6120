/** Short forms for the fields of example templates. */
import type { FieldSchema, RuleRecord, UiConfig } from '@/admin/templates/types';

interface FieldOptions extends UiConfig {
  /** What belongs to the field itself, not to its widget. */
  rules?: RuleRecord[];
  type?: FieldSchema['type'];
  must?: boolean;
}

export type FieldRow = readonly [
  name: string,
  chinese: string,
  english: string,
  widget?: string,
  options?: FieldOptions,
];

const TYPES: Record<string, FieldSchema['type']> = {
  InputNumberWidget: 'number',
  CheckboxesParamWidget: 'array',
  CheckboxWidget: 'boolean',
};

export interface FieldSet {
  properties: Record<string, FieldSchema>;
  required: string[];
}

/** The fields of one group of one section, in the order in which they stand. */
export function fields(rows: readonly FieldRow[], place: { section?: string; group?: string } = {}): FieldSet {
  const properties: FieldSet['properties'] = {};
  const required: string[] = [];
  for (const [name, description, enName, widgetName = 'InputWidget', options = {}] of rows) {
    const { rules, type = TYPES[widgetName] ?? 'string', must, ...uiConfig } = options;
    if (must) required.push(name);
    properties[name] = {
      type,
      description,
      enName,
      ...place,
      uiSchema: { uiWidget: { widgetName, uiConfig }, ...(rules && { rules }) },
    };
  }
  return { properties, required };
}

/** Several groups as one schema, numbered through. */
export function together(...sets: readonly FieldSet[]): FieldSet {
  const entries = sets.flatMap(({ properties }) => Object.entries(properties));
  return {
    properties: Object.fromEntries(entries.map(([name, field], at) => [name, { ...field, orderNum: at + 1 }])),
    required: sets.flatMap(({ required }) => required),
  };
}
