/**
 * Holds the schema of one open editor. Views change it through these operations only; each leaves the former state as it
 * was and shares what it didn't touch, so that a view sees by comparing objects whether it has to draw again.
 */
import { createNextState } from '@reduxjs/toolkit';
import { inOrder } from '@/admin/templates/fields';
import type { FieldSchema, SchemaType } from '@/admin/templates/types';
import type { KeyPath, SchemaNode } from '../contract';
import { retyped } from './retyped';
import {
  deleteData,
  type EditorLanguage,
  type Format,
  getData,
  handleSchemaRequired,
  setData,
  format as usualFormats,
} from './schemaEditorUtils';

export interface SchemaEditorState {
  data: SchemaNode;
  /** Which nodes show their fields, by the path of their `properties`. */
  open: Readonly<Record<string, boolean>>;
  /** Raised by each move. */
  count: number;
  /** The field whose key gets the focus: a new one, whose key is typed next, or the neighbour of one that is gone. */
  next?: string;
}

type Change<P> = (state: SchemaEditorState, params: P) => void;

interface Place {
  /** The path of the parent's `properties`. */
  prefix: KeyPath;
  name: string;
}

export const openKey = (path: KeyPath): string => JSON.stringify(path);

const operations = {
  changeEditorSchemaAction(state, { value }: { value: SchemaNode }) {
    state.data = value;
  },

  changeValueAction(state, { key, value }: { key: KeyPath; value: unknown }) {
    if (key.length) setData(state.data, key, value);
    else state.data = value as SchemaNode;
  },

  /** `key` is the path of the `type`. */
  changeTypeAction(state, { key, value }: { key: KeyPath; value: SchemaType }) {
    const path = key.slice(0, -1);
    operations.changeValueAction(state, { key: path, value: retyped(getData(state.data, path) as SchemaNode, value) });
  },

  /** The field keeps its place, and stays required. */
  changeNameAction(state, { value, prefix, name }: Place & { value: string }) {
    const parent = parentOf(state, prefix);
    const renamed = (key: string) => (key === name ? value : key);
    parent.properties = Object.fromEntries(fieldsOf(parent).map(([key, field]) => [renamed(key), field]));
    if (Array.isArray(parent.required)) parent.required = parent.required.map(renamed);
    const [from, to] = [name, value].map((key) => openKey([...prefix, key]).slice(0, -1));
    state.open = Object.fromEntries(
      Object.entries(state.open).map(([path, isOpen]) => [
        path.startsWith(`${from},`) ? `${to}${path.slice(from?.length)}` : path,
        isOpen,
      ]),
    );
  },

  /** The new field stands behind the one named. */
  addFieldAction(state, { prefix, name }: Place & { data?: SchemaNode }) {
    const parent = parentOf(state, prefix);
    const place = numbered(parent).findIndex(([key]) => key === name) + 1;
    state.next = openKey([...prefix, addAt(parent, place)]);
  },

  /** `key` is the path of the `properties` that get the field, as their last. */
  addChildFieldAction(state, { key }: { key: KeyPath }) {
    const parent = parentOf(state, key);
    state.next = openKey([...key, addAt(parent, numbered(parent).length)]);
  },

  deleteItemAction(state, { key }: { key: KeyPath; data?: SchemaNode }) {
    const [prefix, name = ''] = [key.slice(0, -1), key.at(-1)];
    const parent = parentOf(state, prefix);
    const place = numbered(parent).findIndex(([key]) => key === name);
    deleteData(state.data, key);
    const neighbour = numbered(parent)[Math.max(place - 1, 0)]?.[0];
    state.next = neighbour && openKey([...prefix, neighbour]);
    operations.enableRequireAction(state, { prefix, name, required: false });
  },

  enableRequireAction(state, { prefix, name, required }: Place & { required: boolean }) {
    const parent = parentOf(state, prefix);
    // Templates from elsewhere also mark a record as a whole, with true.
    const names = Array.isArray(parent.required) ? parent.required : [];
    if (names.includes(name) === required) return;
    parent.required = required ? [...names, name] : names.filter((key) => key !== name);
    if (!parent.required.length) delete parent.required;
  },

  requireAllAction(state, { required }: { required: boolean; value?: SchemaNode }) {
    handleSchemaRequired(state.data, required);
  },

  setOpenValueAction(state, { key, value }: { key: KeyPath; value?: boolean }) {
    const path = openKey(key);
    state.open = { ...state.open, [path]: value ?? !state.open[path] };
    state.next = undefined;
  },

  upItemAction: (state, { key }: { key: KeyPath; data?: SchemaNode }) => move(state, key, -1),
  downItemAction: (state, { key }: { key: KeyPath; data?: SchemaNode }) => move(state, key, 1),

  changCountAction(state) {
    state.count += 1;
  },
} satisfies Record<string, Change<never>>;

type Operations = typeof operations;

/** The operations as views call them. */
type SchemaOperations = {
  readonly [N in keyof Operations]: Parameters<Operations[N]> extends [unknown, infer P]
    ? (params: P) => void
    : (params?: object) => void;
};

/** What the maker of an editor may settle. */
export interface SchemaEditorSettings {
  /** Counts for all editors of the page. */
  lang?: EditorLanguage;
  /** The formats that texts may have. */
  format?: readonly Format[];
  /** Offered as mock values. */
  mock?: readonly { mock: string }[];
}

export class SchemaEditorStore {
  readonly format: readonly Format[];
  readonly mock: readonly { mock: string }[];
  private state: SchemaEditorState;
  private readonly listeners = new Set<() => void>();

  constructor(data: SchemaNode, { format = usualFormats, mock = [] }: SchemaEditorSettings = {}) {
    this.state = { data, open: {}, count: 0 };
    this.format = format;
    this.mock = mock;
  }

  readonly schema = Object.fromEntries(
    Object.entries(operations).map(([name, change]) => [
      name,
      (params: never) => {
        this.state = createNextState(this.state, (draft) => void change(draft as SchemaEditorState, params));
        for (const listener of this.listeners) listener();
      },
    ]),
  ) as unknown as SchemaOperations;

  readonly getState = (): SchemaEditorState => this.state;

  readonly subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };
}

type Field = [name: string, field: FieldSchema];

const fieldsOf = ({ properties = {} }: SchemaNode): Field[] => Object.entries(properties);

const parentOf = (state: SchemaEditorState, prefix: KeyPath): SchemaNode => {
  const parent = getData(state.data, prefix.slice(0, -1)) as SchemaNode;
  parent.properties ??= {};
  return parent;
};

/**
 * The fields in the order that forms give them, numbered from 0. Stored templates lack some of the numbers; they get
 * them when fields are first added, removed or moved.
 */
function numbered(parent: SchemaNode): Field[] {
  const fields = inOrder(fieldsOf(parent), ([, field]) => field);
  for (const [place, [, field]] of fields.entries()) if (field.orderNum !== place) field.orderNum = place;
  return fields;
}

/** Answers the key of the new field. */
function addAt(parent: SchemaNode, place: number): string {
  for (const [, field] of fieldsOf(parent))
    if ((field.orderNum ?? 0) >= place) field.orderNum = (field.orderNum ?? 0) + 1;
  const name = freeName(parent);
  parent.properties = { ...parent.properties, [name]: { type: 'string', description: '', orderNum: place } };
  return name;
}

function freeName({ properties = {} }: SchemaNode): string {
  let number = 1;
  while (`field_${number}` in properties) number += 1;
  return `field_${number}`;
}

function move(state: SchemaEditorState, key: KeyPath, by: -1 | 1): void {
  const fields = numbered(parentOf(state, key.slice(0, -1)));
  const place = fields.findIndex(([name]) => name === key.at(-1));
  const [field, neighbour] = [fields[place]?.[1], fields[place + by]?.[1]];
  if (field && neighbour) [field.orderNum, neighbour.orderNum] = [place + by, place];
}
