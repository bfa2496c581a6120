/** What the text of a document's template names in vain, or leaves open. Printed, it would be a blank line or a failure. */
import { isRecord } from '@backend/server/calls';
import type { Stored } from '@backend/server/contract';
import { configOf } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import { isHelper } from '@/core/expressions';
import { mentionsIn } from '@/core/expressions/language';
import { computedFor } from './documents';
import { SAID, type TemplateText } from './making';
import { isPath, OFFERED, plain } from './scope';

interface Entry {
  /** One of a parameter type. */
  isCode: boolean;
  /** What the rows of a list have. */
  rows?: Shape;
}

/**
 * Names with what is known of them. An entry's rows are again such a map, so lists within lists
 * nest to any depth.
 */
type Shape = Map<string, Entry>;

interface Content extends TemplateText {
  collectionName?: string;
  schema?: DocumentSchema;
}

type Documents = ReadonlyMap<string, readonly Pick<Stored, 'content' | 'uniqueCode'>[]>;

interface Template {
  uniqueCode?: string;
  content: Content;
}

/**
 * One level of the stack of open sections; the shape is missing where the section isn't over a
 * list with known rows.
 */
interface Section {
  /** As it was opened, with its sign. */
  tag: string;
  shape?: Shape;
}

/** Goes by documents, too: their forms don't show all that they hold. */
export class TemplateCheck {
  readonly #templates: ReadonlyMap<string, Content>;
  readonly #documents: Documents;
  /**
   * Kept by collection, not by template, as all forms over a collection share one shape. It is
   * worked out once, so a checker doesn't notice documents added after that.
   */
  readonly #shapes = new Map<string, Shape>();

  constructor(documents: Documents) {
    this.#documents = documents;
    const templates = (documents.get('sys_template') ?? []) as unknown as readonly Template[];
    this.#templates = new Map(templates.map(({ uniqueCode = '', content }) => [uniqueCode, content]));
  }

  /**
   * Walks through the text once with a stack of open sections and collects faults instead of
   * stopping at the first. Only a missing form ends it early, since without the record's shape
   * every name would look wrong.
   */
  faultsIn(code: string): string[] {
    const { text = '', form = '', lists = {} } = this.#templates.get(code) ?? {};
    const faults: string[] = [];
    const record = this.#shapeOf(form);
    if (!record) return [`there is no form "${form}"`];
    for (const [name, { form: of, by }] of Object.entries(lists)) {
      const shape = this.#shapeOf(of);
      if (!shape) faults.push(`${name}: there is no form "${of}"`);
      // The keys of "by" are fields of the listed form and have to exist there; "request" names
      // none.
      for (const field of by === 'request' ? [] : Object.keys(by)) {
        if (shape && !shape.has(field)) faults.push(`${name}: "${of}" has no field "${field}"`);
      }
    }

    // The record itself lies at the bottom and is never taken off, so its fields stay known inside
    // every section.
    const open: Section[] = [{ tag: '', shape: record }];
    const computed = computedFor(code);
    const always = new Set([...SAID, ...Object.keys(computed), 'wordWaterMark', 'rowNo']);
    /** What the rows of a computed list have, nobody writes down. */
    const isInComputed = () => open.some(({ tag }) => tag in computed);
    // A list declared by the template goes before a field of the same name. Otherwise the
    // innermost section that has the name decides, and a field without rows gives undefined.
    const listed = (name: string): Shape | undefined => {
      const list = lists[name];
      return list ? this.#shapeOf(list.form) : open.findLast(({ shape }) => shape?.has(name))?.shape?.get(name)?.rows;
    };
    // Outer sections count too: inside {#rents} the contract's own fields may be named. A name
    // that ends in Id passes without being looked up.
    const isKnown = (name: string) =>
      always.has(name) ||
      name in lists ||
      open.some(({ shape }) => shape?.has(name)) ||
      /^\w+Id$/.test(name) ||
      (isInComputed() && this.#isAnywhere(name));
    // A plain path is split at its dots, "customerId.telephone" into two names; anything else is
    // parsed as an expression, which throws when it can't be read. Only the first two parts of a
    // path are looked at.
    const look = (tag: string, content: string) => {
      const names = isPath(content) ? [content.split('.')] : mentionsIn(content);
      for (const [name = '', member] of names) {
        // Helpers and offered names count only within expressions. Standing alone as a path, such
        // a name has to be a field like any other.
        const isCallable = !isPath(content) && (name in OFFERED || isHelper(name) || name === 'undefined');
        if (!isCallable && !isKnown(name)) faults.push(`{${tag}}: nothing is called "${name}"`);
        else if (member && !isCallable && !this.#isAnywhere(member)) faults.push(`{${tag}}: nothing has "${member}"`);
      }
    };

    // Matches a whole tag or, failing that, a single brace. In "{contractNo" only the brace
    // matches and tag is undefined, which tells the two apart.
    for (const [whole, tag] of text.matchAll(/\{([^{}]*)\}|[{}]/g)) {
      if (tag === undefined) {
        faults.push(`a "${whole}" stands alone`);
        continue;
      }
      // Splits "#amount > 0" into the sign "#" and "amount > 0". The s flag lets a tag run over
      // several lines.
      const [, sign = '', rest = ''] = /^\s*([#^/%]?)(.*)$/s.exec(tag) ?? [];
      const content = plain(rest);
      if (sign === '/') {
        // The section is taken off even when the names differ, so {#rents}{/rent} gives one fault
        // and isn't reported as unclosed as well. A bare {/} closes whatever is innermost.
        const last = open.length > 1 ? open.pop() : undefined;
        if (!last || (content && content !== last.tag)) faults.push(`{${tag}} closes nothing`);
        continue;
      }
      try {
        // Comes before the section is opened, so its own tag is judged by what surrounds it, not
        // by its rows.
        look(tag, content);
      } catch (error) {
        faults.push(`{${tag}}: ${String(error)}`);
      }
      if (sign !== '#' && sign !== '^') continue;
      const rows = listed(content);
      // Only a bare name can be found here: {#leaseType} is a fault, while in {#leaseType == '1'}
      // the whole comparison is the content and matches no field.
      const isCode = open.findLast(({ shape }) => shape?.has(content))?.shape?.get(content)?.isCode;
      if (isCode && !rows) faults.push(`{${tag}}: a code is always there, compare it`);
      // Pushed even after a fault, so that the closing tag still finds its partner.
      open.push({ tag: content, shape: rows });
    }
    faults.push(...open.slice(1).map(({ tag }) => `{#${tag}} isn't closed`));
    return faults;
  }

  /** Of all forms over the documents of this one, and of the documents themselves. */
  #shapeOf(code: string): Shape | undefined {
    // A template without a collection has no shape, and callers take that as a missing form.
    const { collectionName } = this.#templates.get(code) ?? {};
    if (!collectionName) return undefined;
    let shape = this.#shapes.get(collectionName);
    if (!shape) {
      shape = new Map([['id', { isCode: false }]]);
      // Forms come first and tell which fields are codes; the documents then add names that no
      // form shows.
      for (const content of this.#templates.values()) {
        if (content.collectionName === collectionName) addFields(shape, content.schema?.properties ?? {});
      }
      for (const { content } of this.#documents.get(collectionName) ?? []) addValues(shape, content.formData ?? {});
      this.#shapes.set(collectionName, shape);
    }
    return shape;
  }

  /** Behind the id of another record may stand any. */
  #isAnywhere(name: string): boolean {
    if (name === 'length') return true;
    // May work out the shapes of all collections the first time; later questions find them kept.
    return (
      [...this.#templates.keys()].some((code) => this.#shapeOf(code)?.has(name)) || isLessors(name, this.#documents)
    );
  }
}

/** The data of the firm itself are the items of a parameter type. */
const isLessors = (name: string, documents: Documents): boolean =>
  (documents.get('pm_param') ?? []).some(({ content: { formData } }) => {
    const items = (formData.items ?? []) as { name: string }[];
    return formData.typeName === 'lessor' && items.some((item) => item.name === name);
  });

function addFields(shape: Shape, properties: Record<string, FieldSchema>): void {
  for (const [name, field] of Object.entries(properties)) {
    const entry = entryOf(shape, name);
    // Once a code in one form, a field stays one in all. Lists of codes are left out, because a
    // list can be empty and a section over it makes sense.
    entry.isCode ||= Boolean(configOf(field).paramCode) && field.type !== 'array';
    const inner = field.items?.properties;
    if (inner) addFields(rowsOf(entry), inner);
  }
}

function addValues(shape: Shape, values: Record<string, unknown>): void {
  for (const [name, value] of Object.entries(values)) {
    const entry = entryOf(shape, name);
    // The rows are merged: [{ a: 1 }, { b: 2 }] makes both a and b known. An empty list adds its
    // name but no rows, and a record that isn't in a list isn't entered.
    for (const row of Array.isArray(value) ? value.filter(isRecord) : []) addValues(rowsOf(entry), row);
  }
}

function rowsOf(entry: Entry): Shape {
  entry.rows ??= new Map();
  return entry.rows;
}

/**
 * Gives back the entry that is there or stores a new one, so forms and documents add to the same
 * entry instead of replacing it.
 */
function entryOf(shape: Shape, name: string): Entry {
  const entry = shape.get(name) ?? { isCode: false };
  shape.set(name, entry);
  return entry;
}
