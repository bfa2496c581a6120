/** What documents say of a record: the labels of its form, and its values as people read them. */
import { configOf, fieldsInOrder } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import { numFormat, withoutNoise } from '@/core/money';
import { isRecord } from '../calls';
import type { Store, Stored } from '../contract';
import { paramTable } from '../paramTable';
import { rules } from '../rules';
import { findTemplate } from '../versions';

export interface Readable {
  label: string;
  text: string;
  /** Of a list. */
  columns?: { name: string; label: string }[];
  rows?: Record<string, string>[];
}

export interface Source {
  /** What the record is, such as "合同". */
  title: string;
  /** By the names of the fields, in the order of the form. */
  fields: Map<string, Readable>;
  values: Record<string, unknown>;
}

interface Form {
  title?: string;
  collectionName?: string;
  schema?: DocumentSchema;
}

/** Files and settings fill no documents. */
const BUSINESS = Object.keys(rules).filter((name) => !/^(sys|pm)_|_file$/.test(name));

export class Records {
  readonly #store: Store;
  #forms: Map<string, Form> | undefined;

  constructor(store: Store) {
    this.#store = store;
  }

  /** The record with this id, whichever collection holds it. */
  find(id: unknown): Source | undefined {
    if (typeof id !== 'string' || !id) return undefined;
    const collection = BUSINESS.find((name) => this.#store.find(name, id));
    const found = collection && this.#store.find(collection, id);
    if (!found) return undefined;
    // A collection may have several forms: the one that wrote the record knows it best.
    const own = findTemplate(this.#store, found.schemaUniqueCode ?? '')?.content as Form | undefined;
    if (own?.schema && own.collectionName === collection) return this.describe(found.content.formData, own);
    this.#forms ??= formsIn(this.#store);
    return this.describe(found.content.formData, this.#forms.get(collection));
  }

  /** Without a form, values are called as they are stored. */
  describe(values: Record<string, unknown>, { title = '', schema = { type: 'object' } }: Form = {}): Source {
    const labelled = fieldsInOrder(schema).filter(([name]) => name in values);
    const fields = labelled.length ? labelled : Object.keys(values).map((name) => [name, undefined] as const);
    return {
      title,
      values,
      fields: new Map(fields.map(([name, field]) => [name, this.#readable(name, values[name], field)])),
    };
  }

  #readable(name: string, value: unknown, field?: FieldSchema): Readable {
    const label = labelOf(name, field);
    const rows = Array.isArray(value) ? value.filter(isRecord) : [];
    if (!rows.length) return { label, text: readable(this.#store, value, field) };
    const known = Object.entries(field?.items?.properties ?? {});
    const columns = known.length ? known : Object.keys(rows[0] ?? {}).map((key) => [key, undefined] as const);
    return {
      label,
      text: '',
      columns: columns.map(([key, column]) => ({ name: key, label: labelOf(key, column) })),
      rows: rows.map((row) =>
        Object.fromEntries(columns.map(([key, column]) => [key, readable(this.#store, row[key], column)])),
      ),
    };
  }
}

/** A value as people read it: codes as their names, ids of users as persons. */
export function readable(store: Store, value: unknown, field?: FieldSchema): string {
  if (value === undefined || value === null || isRecord(value)) return '';
  if (Array.isArray(value)) return value.map((one) => readable(store, one, field)).join('、');
  const { paramCode, precision } = configOf(field);
  if (typeof value === 'number') return precision ? numFormat(value, Number(precision)) : String(withoutNoise(value));
  if (typeof value === 'boolean') return value ? '是' : '否';
  const text = String(value);
  if (paramCode) return nameOfCode(store, paramCode, text);
  return String(store.find('sys_user', text)?.content.formData.name ?? text);
}

function nameOfCode(store: Store, typeName: string, code: string): string {
  const items = (paramTable(store, typeName)?.content.formData.items ?? []) as { name: string; shortName?: string }[];
  return items.find(({ name }) => name === code)?.shortName ?? code;
}

function labelOf(name: string, field?: FieldSchema): string {
  const label = field?.description || field?.title || name;
  return label.startsWith('eval:') ? name : label;
}

function formsIn(store: Store): Map<string, Form> {
  const forms = new Map<string, Form>();
  for (const { content } of store.all('sys_template') as (Stored & { content: Form })[]) {
    const { collectionName, schema } = content;
    // The form of a collection says more than its lists do.
    if (collectionName && schema && (!forms.has(collectionName) || !schema.listSchema))
      forms.set(collectionName, content);
  }
  return forms;
}
