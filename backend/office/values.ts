/** What documents say of records: their stored values, and how people read these by the form of the record. */
import { isRecord } from '@backend/server/calls';
import { originalOf, rules } from '@backend/server/collectionRules';
import type { Store, Stored } from '@backend/server/contract';
import { paramTable } from '@backend/store/paramTable';
import { findTemplate } from '@backend/store/versions';
import { sortBy } from 'lodash-es';
import { configOf, fieldsInOrder } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import { numFormat, withoutNoise } from '@/core/money';

export type Values = Record<string, unknown>;

/** A PNG picture with its size in points. */
export class Picture {
  constructor(
    readonly content: Buffer,
    readonly width: number,
    readonly height: number,
  ) {}
}

type Schema = Pick<DocumentSchema, 'properties'>;

/** A record, or the row of a list. */
export interface Source {
  /** What the record is, such as "合同". */
  title?: string;
  values: Values;
  schema?: Schema;
}

/** Documents of another form that refer to a record. */
interface RelatedRows {
  form: string;
  /**
   * The fields by which they do, each with the one of the record that it must equal: `{ contractId: 'id' }`. "request"
   * stands for the rows that the request itself names.
   */
  by: Readonly<Record<string, string>> | 'request';
  /** The list to whose rows they refer; otherwise it is the record itself. */
  of?: string;
  orderBy?: string;
}

/** By the names that the template gives them. */
export type Lists = Readonly<Record<string, RelatedRows>>;

interface Form {
  title?: string;
  collectionName?: string;
  schema?: DocumentSchema;
}

/** Files and settings fill no documents. */
const BUSINESS = Object.keys(rules).filter((name) => !/^(sys|pm)_|_file$/.test(name));

export class Records {
  readonly store: Store;
  #forms: Map<string, Form> | undefined;

  constructor(store: Store) {
    this.store = store;
  }

  /** The record with this id, whichever collection holds it; `form` says more of its fields. */
  find(id: unknown, form?: string): Source | undefined {
    if (typeof id !== 'string' || !id) return undefined;
    const collection = BUSINESS.find((name) => this.store.find(name, id));
    const found = collection && this.store.find(collection, id);
    if (!found) return undefined;
    const isOf = (one: Form | undefined) => one?.schema && one.collectionName === originalOf(collection);
    // A collection may have several forms: the one that wrote the record knows it best.
    const own = this.#form(found.schemaUniqueCode);
    this.#forms ??= formsIn(this.store);
    const source = sourceOf(
      found,
      isOf(own) ? own : (this.#forms.get(collection) ?? this.#forms.get(originalOf(collection))),
    );
    const named = this.#form(form);
    if (!isOf(named)) return source;
    return { ...source, schema: { properties: { ...source.schema?.properties, ...named?.schema?.properties } } };
  }

  related({ form: code, by, orderBy }: RelatedRows, record: Values): Source[] {
    const form = this.#form(code);
    if (!form?.collectionName) return [];
    const pairs = Object.entries(by);
    // Without a value of its own a record would get the rows that belong to nobody.
    if (pairs.some(([, own]) => record[own] === undefined || record[own] === '')) return [];
    const rows = this.store
      .all(form.collectionName)
      .filter((document) => pairs.every(([field, own]) => valueIn(document, field) === record[own]))
      .map((document) => sourceOf(document, form));
    return orderBy ? sortBy(rows, ({ values }) => values[orderBy]) : rows;
  }

  #form(code = ''): Form | undefined {
    return findTemplate(this.store, code)?.content as Form | undefined;
  }
}

const sourceOf = ({ id, content }: Stored, { title, schema }: Form = {}): Source => ({
  title,
  schema,
  values: { uniqueId: id, ...content.formData, id },
});

/** The same as in the source of the document, which would be a copy of its values. */
const valueIn = ({ id, content }: Stored, field: string): unknown =>
  field === 'id' ? id : (content.formData[field] ?? (field === 'uniqueId' ? id : undefined));

/** The rows of a list within a record; nothing for any other value. */
export function rowsIn({ values, schema }: Source, name: string): Source[] | undefined {
  const value = values[name];
  if (!Array.isArray(value) || !value.every(isRecord)) return undefined;
  return value.map((row) => ({ values: row, schema: schema?.properties?.[name]?.items }));
}

/** The labels of a record's form in their order, with the columns of its lists. */
export function labelsOf({ values, schema }: Source) {
  const fields = fieldsInOrder(schema ?? {}).filter(([name]) => name in values);
  return fields.map(([name, field]) => ({
    name,
    label: labelOf(name, field),
    columns: Object.entries(field.items?.properties ?? {}).map(([key, column]) => [key, labelOf(key, column)] as const),
  }));
}

/** A value as people read it: codes as their names, ids of users as persons. */
export function readable(store: Store, value: unknown, field?: FieldSchema): string {
  if (value === undefined || value === null || isRecord(value)) return '';
  if (Array.isArray(value)) return value.map((one) => readable(store, one, field)).join('、');
  const { paramCode, precision } = configOf(field);
  // Some codes are stored as numbers.
  if (paramCode && typeof value !== 'boolean') return nameOfCode(store, paramCode, String(value));
  if (typeof value === 'number') return precision ? numFormat(value, Number(precision)) : String(withoutNoise(value));
  if (typeof value === 'boolean') return value ? '是' : '否';
  const text = String(value);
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
