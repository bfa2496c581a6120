/** What exists under the names that settings take, to choose from and to find by its title. */
import { uniqBy } from 'lodash-es';
import { fieldsInOrder } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema, TemplateRecord, UiConfig } from '@/admin/templates/types';
import { trField, trStr } from '@/core/utilsI18n';
import type { Entry, Setting, SettingKind } from '@/engine/settings';
import type { KeyPath, SchemaNode } from '../contract';
import type { Known } from './known';
import { said } from './said';

/**
 * The value is what gets stored in the setting; an empty text means that nothing but the value is
 * known.
 */
export interface Option {
  value: string;
  /** What people call it. */
  text: string;
}

/** Settings that narrow the choice of others beside them. */
export const NARROWING = ['code', 'queryCode', 'collectionName', 'paramCode'] as const;
/**
 * Each of the four may be missing, as they are picked from whatever the record has set.
 */
export type Neighbours = Pick<UiConfig, (typeof NARROWING)[number]>;

/**
 * A source only reads what is known at the moment, and lists that aren't loaded yet count as
 * empty.
 */
type Source = (known: Known, setting: Setting, neighbours: Neighbours) => Option[];

/**
 * Offers the templates whose schema has the wanted part, so 'list' leaves out those without a
 * listSchema. A template without a schema is tested as an empty one.
 */
const templates =
  (isOffered: (schema: DocumentSchema) => unknown): Source =>
  ({ templates = [] }) =>
    templates
      .filter(({ content }) => isOffered(content.schema ?? {}))
      .map(({ uniqueCode, content }) => ({ value: uniqueCode, text: trStr(content.title) ?? '' }));

/** Services and collections are known by the templates that name them. */
const namedBy =
  (key: 'serviceName' | 'collectionName'): Source =>
  ({ templates = [] }) =>
    uniqBy(
      templates.flatMap(({ content: { [key]: value, title } }) =>
        value ? { value, text: key === 'collectionName' ? (trStr(title) ?? '') : '' } : [],
      ),
      'value',
    );

/**
 * An empty description falls back to the title, as does a missing one.
 */
export const optionOf = ([value, field]: [name: string, field: FieldSchema]): Option => ({
  value,
  text: trField(field.description || field.title, field) ?? '',
});

/**
 * Offers the fields of the nearest record, so inside of a list these are the columns of its rows
 * and not the fields of the document.
 */
const besides: Source = ({ schema, path }) => fieldsInOrder(recordAround(schema, path)).map(optionOf);

/**
 * Collects the names that fields already use: 'A', none and 'A' again give the single option 'A'.
 * The empty array makes flatMap skip fields without a name.
 */
const placesOf =
  (key: 'group' | 'section'): Source =>
  ({ schema }) =>
    [...new Set(fieldsInOrder(schema).flatMap(([, field]) => field[key] || []))].map((value) => ({
      value,
      text: trStr(value),
    }));

const roles: Source = ({ roles = [] }) => roles.map(({ code, roleName }) => ({ value: code, text: trStr(roleName) }));

const paramTypes: Source = ({ paramTypes = [] }) =>
  paramTypes.map(({ typeName, name }) => ({ value: typeName, text: trStr(name) }));

/**
 * A kind that isn't listed has nothing to choose from; optionsFor then gives an empty list.
 */
const SOURCES: Partial<Record<SettingKind, Source>> = {
  // Choices may hold other values than text, such as true, which becomes 'true' to fit an Option.
  text: (_, { choices = [] }) => choices.map(([value, ...words]) => ({ value: String(value), text: said(words) })),
  paramType: paramTypes,
  paramTypes,
  form: templates(({ properties }) => properties),
  chart: templates(({ bizchartSchema }) => bizchartSchema),
  list: templates(({ listSchema }) => listSchema),
  lists: templates(({ listSchema }) => listSchema),
  service: namedBy('serviceName'),
  collection: namedBy('collectionName'),
  field: besides,
  fields: besides,
  fieldNames: besides,
  fieldPairs: besides,
  columns: besides,
  // The fields come from the template that the settings beside this one name. If none is found, an
  // empty schema is read in its place.
  foreignField: ({ templates = [] }, _, neighbours) =>
    fieldsInOrder(templateOf(templates, neighbours)?.content.schema ?? {}).map(optionOf),
  section: placesOf('section'),
  group: placesOf('group'),
  groups: placesOf('group'),
  role: roles,
  roles,
  refData: ({ schema }) => Object.keys(schema.refData ?? {}).map((value) => ({ value, text: '' })),
  widget: ({ vocabulary }) => namesOf(vocabulary.widgets),
  displayFun: ({ vocabulary }) => namesOf(vocabulary.rules.displayFun),
  // Rules are kept by family, so a setting without one can't offer any.
  rule: ({ vocabulary }, { family }) => (family ? namesOf(vocabulary.rules[family]) : []),
};

/**
 * Aliases are left out, so each entry is offered under its own name only.
 */
const namesOf = (entries: ReadonlyMap<string, Entry>): Option[] =>
  [...entries].flatMap(([value, { title, aliasOf }]) => (aliasOf ? [] : { value, text: title ? said(title) : '' }));

/**
 * A code wins over a queryCode, and both over the collection, where the first match is taken.
 * Without the test for an empty collectionName, a template that has no collection would match a
 * setting that names none.
 */
const templateOf = (templates: readonly TemplateRecord[], { code, queryCode, collectionName }: Neighbours) =>
  templates.find(({ uniqueCode }) => uniqueCode === (code || queryCode)) ??
  templates.find(({ content }) => collectionName && content.collectionName === collectionName);

export const optionsFor = (known: Known, setting: Setting, neighbours: Neighbours): Option[] =>
  SOURCES[setting.kind]?.(known, setting, neighbours) ?? [];

/** The record whose field a node is: the document, a record in it, or a row of a list. The root is its own. */
export function recordAround(schema: SchemaNode, path: KeyPath): SchemaNode {
  let node: SchemaNode | undefined = schema;
  let record = schema;
  // The node itself holds others only where it stands for rows.
  const above = path.at(-1) === 'items' ? path : path.slice(0, -1);
  // For ['properties', 'a', 'items', 'properties', 'b'] the walk leaves out 'b', passes a and ends
  // with the rows under items as the record. For ['properties', 'a'] it meets no further record
  // and the root stays.
  for (const key of above) {
    node = (node as Record<string, SchemaNode | undefined> | undefined)?.[key];
    // After the key 'properties' the node is the map of fields and not a record, so it is passed
    // over. A step that leads nowhere keeps the last record found.
    if (key !== 'properties' && node?.properties) record = node;
  }
  return record;
}

/** The fields that expressions can name, as they name them. */
export function mentionable({ schema, path }: Known): Option[] {
  // For a field b in the rows of a list this gives formData.b, followed by the document's own
  // fields as rootFormData.a and so on.
  const record = recordAround(schema, path);
  const named = (owner: string, { properties }: SchemaNode) =>
    fieldsInOrder({ properties }).map((entry) => ({ ...optionOf(entry), value: `${owner}.${entry[0]}` }));
  // At the top both names would mean the same fields, so only rootFormData is offered. The
  // comparison holds because recordAround returns the schema itself there, not a copy.
  return [...(record === schema ? [] : named('formData', record)), ...named('rootFormData', schema)];
}
