import { widgetNameOf } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import { findDefinition } from '@/engine/registry';
import { ANY } from '../FormModel';

const known = new WeakMap<FieldSchema, readonly string[]>();

/** An expression that takes the form's data whole, or picks an entry by a computed name. */
const TAKES_ALL = /[fF]ormData\b(?!\.[\p{L}_$])/u;
const NAMES = /[\p{L}_$][\p{L}\p{N}_$]*/gu;
/** Rules and picked documents also fill entries that no field shows. */
const ENTRIES = /(?<=[fF]ormData\.)[\p{L}_$][\p{L}\p{N}_$]*/gu;
/** In the rules of a row "formData" is the row itself; the document around it has other names there. */
const ROW_DATA = /\bformData\b(\.[\p{L}_$][\p{L}\p{N}_$]*)?/gu;

/**
 * The top-level entries that a field is drawn from, beside its own: those that its settings mention, and those that its
 * widget reads on its own account.
 */
export function dependenciesOf(schema: FieldSchema, root: DocumentSchema): readonly string[] {
  const found = known.get(schema);
  if (found) return found;
  const { properties = {}, globalConfig } = root;
  const label = schema.description?.startsWith('eval:') ? schema.description : '';
  const { noAddButtonAdv, noRemoveButtonAdv } = schema.items?.listSchema ?? {};
  const settings = [
    label,
    expressionsIn([schema.uiSchema, globalConfig?.readonlyFields]),
    expressionsIn(schema.items).replace(ROW_DATA, ''),
    noAddButtonAdv,
    noRemoveButtonAdv,
  ].join(' ');
  const { reads: read = [] } = findDefinition(widgetNameOf(schema) ?? '') ?? {};
  const reads = typeof read === 'function' ? read(schema) : read;
  const mentioned = (settings.match(NAMES) ?? []).filter((name) => Object.hasOwn(properties, name));
  const names =
    reads === 'all' || TAKES_ALL.test(settings)
      ? [ANY]
      : [...new Set([...reads, ...mentioned, ...(settings.match(ENTRIES) ?? [])])];
  known.set(schema, names);
  return names;
}

/** Settings that hold an expression without being marked by a "$". */
const BARE = new Set(['showExpression', 'isMust', 'showLinkExpression', 'condition', 'displayExpression']);

function expressionsIn(setting: unknown, key = ''): string {
  // The mark at the beginning is no part of the first name.
  if (typeof setting === 'string') {
    return setting.startsWith('$') || BARE.has(key) ? `${setting.replace(/^\$+/, '')} ` : '';
  }
  if (typeof setting !== 'object' || setting === null) return '';
  return Object.entries(setting)
    .map(([name, value]) => expressionsIn(value, name))
    .join('');
}
