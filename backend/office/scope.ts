/**
 * What the tags of a template find. A name is looked for in the row at hand, then in what is around it: the record, the
 * lists that the template declares, the values that areas compute (documents.ts).
 *
 *   {custName}                            a value as people read it
 *   {custId.telephone}                    of the record that a field names
 *   {numFormat(amount * 0.05, 2)}         computed, over stored values
 *   {#leaseType == '1'} … {/}             only if; with "^" in place of "#" only if not
 *   {#rents}{rowNo}{dueDate}{/rents}      for every row; lists stand in lists
 *   {%seal}                               a picture
 */

import { isRecord } from '@backend/server/calls';
import { inCapitals } from '@/core/capitals';
import dayjs from '@/core/dayjs';
import { offer } from '@/core/expressions/boundary';
import { compile, mentionsIn } from '@/core/expressions/language';
import { sumOf } from '@/core/money';
import { type Lists, Picture, type Records, readable, rowsIn, type Source, type Values } from './values';

/** What expressions of templates can call, beside the helpers that all stored expressions have. */
export const OFFERED = {
  /** "壹拾贰元伍分" */
  inCapitals: offer((amount: unknown) => inCapitals(amount)),
  /** `sumOf(rents, 'amount')`, exact */
  sumOf: offer((rows: unknown, field: string) => sumOf(Array.isArray(rows) ? rows.filter(isRecord) : [], field)),
  /** "2026年3月1日" */
  longDate: offer((date: unknown) => (date ? dayjs(String(date)).format('YYYY年M月D日') : '')),
  /** "03-01-2026", as credit documents write days */
  monthFirst: offer((date: unknown) => (date ? dayjs(String(date)).format('MM-DD-YYYY') : '')),
};

/** What is the same for all rows of a document. */
export interface Surroundings {
  records: Records;
  lists: Lists;
  /** The request, which names rows by their ids. */
  asked: Values;
  /** Computed values and pictures. */
  computed: Values;
}

const PATH = /^[\p{L}_$][\p{L}\p{N}_$]*(\.[\p{L}_$][\p{L}\p{N}_$]*)*$/u;

/** Everything else in a tag is an expression. */
export const isPath = (text: string): boolean => PATH.test(text);

export class Scope {
  readonly #source: Source;
  readonly #around: Surroundings;
  readonly #above: Scope | undefined;
  /** The list whose row this is. */
  readonly #list: string;

  constructor(source: Source, around: Surroundings, above?: Scope, list = '') {
    this.#source = source;
    this.#around = around;
    this.#above = above;
    this.#list = list;
  }

  /** Nothing where a value is missing; in the row of a list its place stays empty. */
  print(tag: string): string | Picture | undefined {
    const text = plain(tag);
    if (!isPath(text)) return this.#text(this.#compute(text));
    const [name = '', ...rest] = text.split('.');
    // Of a list there is its length.
    if (rest.length && this.rows(name)) return this.#text(this.#compute(text));
    if (rest.length) return this.#inner(name)?.print(rest.join('.'));
    const owner = this.#ownerOf(name);
    const value = owner?.values[name];
    if (value instanceof Picture) return value;
    return (
      readable(this.#around.records.store, value, owner?.schema?.properties?.[name]) || (this.#list ? '' : undefined)
    );
  }

  /** The rows for which a part of the template is repeated, or whether it stands there at all. */
  section(tag: string): Scope[] | boolean {
    const text = plain(tag);
    if (!isPath(text)) return isTrue(this.#compute(text));
    const rows = this.rows(text);
    const numbered = rows?.map((row, at) => ({ ...row, values: { rowNo: at + 1, ...row.values } }));
    if (numbered) return numbered.map((row) => new Scope(row, this.#around, this, text));
    return isTrue(this.#stored(text.split('.')));
  }

  rows(name: string): Source[] | undefined {
    const { lists, records, asked } = this.#around;
    const list = lists[name];
    if (list?.by === 'request') return [asked[name]].flat().flatMap((id) => records.find(id) ?? []);
    if (list && (list.of ?? '') === this.#list) return records.related(list, this.#source.values);
    if (this.#above) return rowsIn(this.#source, name) ?? this.#above.rows(name);
    return rowsIn(this.#source, name) ?? rowsIn({ values: this.#around.computed }, name);
  }

  #stored([name = '', ...rest]: readonly string[]): unknown {
    const inner = rest.length ? this.#inner(name) : undefined;
    if (rest.length) return inner ? inner.#stored(rest) : undefined;
    const value = this.#ownerOf(name)?.values[name];
    return value ?? this.rows(name)?.map(({ values }) => values);
  }

  #compute(text: string): unknown {
    const names: Values = { ...OFFERED };
    for (const [name = '', member] of mentionsIn(text)) {
      if (name in OFFERED) continue;
      const value = this.#stored([name]);
      // A field that names a record leads on to its values.
      const isLink = member !== undefined && typeof value === 'string';
      names[name] = (isLink && this.#around.records.find(value)?.values) || value;
    }
    return compile(text)({ names, context: names });
  }

  #text(value: unknown): string | undefined {
    return value === undefined ? undefined : readable(this.#around.records.store, value);
  }

  /** The innermost record that has a value of this name; what a row leaves empty is nobody else's either. */
  #ownerOf(name: string): Source | undefined {
    const isColumn = Boolean(this.#list && this.#source.schema?.properties?.[name]);
    if (isColumn || hasValue(this.#source.values[name])) return this.#source;
    if (this.#above) return this.#above.#ownerOf(name);
    return hasValue(this.#around.computed[name]) ? { values: this.#around.computed } : undefined;
  }

  /** The record that a field names or holds. */
  #inner(name: string): Scope | undefined {
    const owner = this.#ownerOf(name);
    const value = owner?.values[name];
    const record = isRecord(value)
      ? { values: value, schema: owner?.schema?.properties?.[name] }
      : this.#around.records.find(value);
    return record && new Scope(record, { ...this.#around, computed: {} });
  }
}

const hasValue = (value: unknown) => value !== undefined && value !== null && value !== '';

/** Forms keep a "no" as false or as the code "0". */
const isTrue = (value: unknown): boolean =>
  Array.isArray(value) ? value.length > 0 : Boolean(value) && value !== '0' && value !== 'false';

/** Word turns quotation marks into pairs. */
export const plain = (tag: string) => tag.trim().replace(/[‘’]/g, "'").replace(/[“”]/g, '"');
