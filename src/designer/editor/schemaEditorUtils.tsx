/** What every part of the schema editor uses: the types of fields, and how values are read and written in a node. */
import {
  ContainerOutlined,
  DatabaseOutlined,
  DollarOutlined,
  FileWordOutlined,
  LinkOutlined,
  NumberOutlined,
  QuestionCircleOutlined,
} from '@ant-design/icons';
import { debounce as delayed } from 'lodash-es';
import type { ComponentType } from 'react';
import type { SchemaType } from '@/admin/templates/types';
import type { KeyPath, PanelProps, SchemaNode } from '../contract';

export const JSONPATH_JOIN_CHAR = '.';

export type EditorLanguage = 'zh_CN' | 'en_US';

/** The language of the editor's own texts, one for all editors of the page; they don't follow that of the page. */
export let lang: EditorLanguage = 'zh_CN';
export function setLang(chosen: EditorLanguage): void {
  lang = chosen;
}

/** A text of the editor or its panels, in the editor's language. */
export const inLang = (chinese: string, english: string): string => (lang === 'en_US' ? english : chinese);

export interface Format {
  name: string;
}
export const format: readonly Format[] = ['date-time', 'date', 'email', 'hostname', 'ipv4', 'ipv6', 'uri'].map(
  (name) => ({ name }),
);

const TYPES: Record<SchemaType, { icon: ComponentType; text: readonly [chinese: string, english: string] }> = {
  string: { icon: FileWordOutlined, text: ['文本', 'Text'] },
  number: { icon: DollarOutlined, text: ['数值', 'Number'] },
  integer: { icon: NumberOutlined, text: ['整数', 'Integer'] },
  boolean: { icon: QuestionCircleOutlined, text: ['布尔', 'Yes or no'] },
  object: { icon: ContainerOutlined, text: ['对象', 'Object'] },
  array: { icon: DatabaseOutlined, text: ['列表', 'List'] },
  refField: { icon: LinkOutlined, text: ['引用', 'Reference'] },
};

export const SCHEMA_TYPE = Object.keys(TYPES) as readonly SchemaType[];

export const typeText = (type: SchemaType): string => inLang(...TYPES[type].text);

const TypeLabel = ({ type }: { type: SchemaType }) => {
  const { icon: Icon } = TYPES[type];
  return (
    <>
      <Icon /> {typeText(type)}
    </>
  );
};

/** The labels of the types, in the same order. */
export const SCHEMA_TYPE_DESCRIPTION = SCHEMA_TYPE.map((type) => <TypeLabel key={type} type={type} />);

/** What a new node of each type holds. */
export const defaultSchema: Readonly<Record<SchemaType, SchemaNode>> = {
  string: { type: 'string' },
  number: { type: 'number' },
  integer: { type: 'integer' },
  boolean: { type: 'boolean' },
  object: { type: 'object', properties: {} },
  array: { type: 'array', items: { type: 'string' } },
  refField: { type: 'refField' },
};

/** Runs once, one wait after the last call. */
export const debounce = (run: () => void, wait: number): (() => void) => delayed(() => run(), wait);

type Tree = Record<string, unknown>;
const isTree = (value: unknown): value is Tree => typeof value === 'object' && value !== null;

export const getData = (data: object, path: KeyPath): unknown =>
  path.reduce<unknown>((value, key) => (value as Tree)[key], data);

export function setData(data: object, path: KeyPath, value: unknown): void {
  (getData(data, path.slice(0, -1)) as Tree)[path.at(-1) ?? ''] = value;
}

export function deleteData(data: object, path: KeyPath): void {
  delete (getData(data, path.slice(0, -1)) as Tree)[path.at(-1) ?? ''];
}

/** Stores a value where the way to it may be missing: each missing record is made, and belongs to this node alone. */
export function setDeep(data: object, path: KeyPath, value: unknown): void {
  let place = data as Tree;
  for (const key of path.slice(0, -1)) {
    if (!isTree(place[key])) place[key] = {};
    place = place[key] as Tree;
  }
  place[path.at(-1) ?? ''] = value;
}

/** Stored templates leave out types that the rest of the node tells. */
export const typeOf = ({ type, properties, items }: SchemaNode): SchemaType =>
  type ?? (properties ? 'object' : items ? 'array' : 'string');

/** Makes all fields required, or none, down to those of nested objects and of the rows of lists. */
export function handleSchemaRequired(node: SchemaNode, isRequired: boolean): void {
  const type = typeOf(node);
  if (type === 'array' && node.items) handleSchemaRequired(node.items, isRequired);
  if (type !== 'object') return;
  const { properties = {} } = node;
  if (isRequired) node.required = Object.keys(properties);
  else delete node.required;
  for (const field of Object.values(properties)) handleSchemaRequired(field, isRequired);
}

const CONFIG_PATH: KeyPath = ['uiSchema', 'uiWidget', 'uiConfig'];

/**
 * Writes a setting for a panel, which hands over its properties, and reports it. Only the first key counts; a dot in it
 * leads into a record. Without a path the value stands directly on the node.
 */
export function onChange(panel: PanelProps, [key = '']: KeyPath, value: unknown, path: KeyPath | null = CONFIG_PATH) {
  write(panel, key, value, path);
  panel.onChange(panel.data.uiSchema, 'uiSchema', panel.data);
}

/** The same for the settings of a list. */
export function onChangeListSchema(
  panel: PanelProps,
  [key = '']: KeyPath,
  value: unknown,
  path: KeyPath | null = ['listSchema'],
): void {
  write(panel, key, value, path);
  panel.onChange(panel.data.listSchema, 'listSchema', panel.data);
}

function write({ data }: PanelProps, key: string, value: unknown, path: KeyPath | null): void {
  setDeep(data, path ? [...path, key].join(JSONPATH_JOIN_CHAR).split(JSONPATH_JOIN_CHAR) : [key], value);
}
