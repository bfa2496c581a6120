/** A node that gets another type. */
import { pickBy } from 'lodash-es';
import type { SchemaType } from '@/admin/templates/types';
import type { SchemaNode } from '../contract';
import { defaultSchema, typeOf } from './schemaEditorUtils';

const NUMBERS: readonly SchemaType[] = ['number', 'integer'];

/** What means something to some types only. All else, as label, place and keys that nobody here knows, stays. */
const USED_BY: Readonly<Record<string, readonly SchemaType[]>> = {
  properties: ['object'],
  required: ['object'],
  items: ['array'],
  minItems: ['array'],
  maxItems: ['array'],
  uniqueItems: ['array'],
  minLength: ['string'],
  maxLength: ['string'],
  pattern: ['string'],
  format: ['string'],
  minimum: NUMBERS,
  maximum: NUMBERS,
  exclusiveMinimum: NUMBERS,
  exclusiveMaximum: NUMBERS,
  refSchema: ['refField'],
  refField: ['refField'],
  overwrite: ['refField'],
  wholeLists: ['refField'],
  // The referenced field brings its own widget.
  uiSchema: ['string', ...NUMBERS, 'boolean', 'object', 'array'],
};

/** Widgets draw values, records or lists. */
const kindOf = (type: SchemaType) => (type === 'object' || type === 'array' ? type : 'value');

const fits = (type: SchemaType, value: unknown) => typeof value === (type === 'integer' ? 'number' : type);

/** The fields of a record become those of a list's rows, and the other way round. */
function childrenOf(node: SchemaNode, wanted: SchemaType): SchemaNode {
  const [type, { properties, items, required }] = [typeOf(node), node];
  if (type === 'object' && wanted === 'array' && Object.keys(properties ?? {}).length) {
    return { items: { type, properties, ...(required && { required }) } };
  }
  if (type === 'array' && wanted === 'object' && items?.properties) {
    return { properties: items.properties, ...(items.required && { required: items.required }) };
  }
  return {};
}

export function retyped(node: SchemaNode, type: SchemaType): SchemaNode {
  if (typeOf(node) === type) return node;
  const kept = pickBy(node, (_, key) => USED_BY[key]?.includes(type) ?? true) as SchemaNode;
  if (!fits(type, node.default)) delete kept.default;
  if (!node.enum?.every((value) => fits(type, value))) {
    delete kept.enum;
    delete kept.enumNames;
  }
  if (kept.uiSchema && kindOf(type) !== kindOf(typeOf(node))) {
    const { widgetName: _, ...widget } = kept.uiSchema.uiWidget ?? {};
    kept.uiSchema = { ...kept.uiSchema, uiWidget: widget };
  }
  return { ...kept, ...structuredClone(defaultSchema[type]), ...childrenOf(node, type) };
}
