/** Completes the JSON text of a node from the tables by which its panels are drawn. */
import { mapKeys } from 'lodash-es';
import type { JsonCompletion, JsonPlace } from '@/components/editors';
import { commonSettings } from '@/engine/commonSettings';
import {
  fieldSettings,
  furtherListSettings,
  listSettings,
  pageSettings,
  pickedRowSettings,
  screenListSettings,
  valueSettings,
} from '@/engine/schemaSettings';
import type { Setting, Settings } from '@/engine/settings';
import type { Vocabulary } from '@/engine/vocabulary';
import { SCHEMA_TYPE, typeText } from '../editor/schemaEditorUtils';
import { optionsFor } from './completions';
import type { Known } from './known';
import { rowSettings } from './rowSettings';
import { said } from './said';

/**
 * The path is first cut down to the innermost node, whose settings are gathered in one flat table
 * with dotted keys. If the place lies in the rows of a list, the table is swapped for the settings
 * of such a row. Then either the keys below the place or the values of the setting at exactly that
 * place are offered.
 */
export function completionsAt(jsonPlace: JsonPlace, known: Known): JsonCompletion[] {
  const { vocabulary } = known;
  const { path, isRoot } = inNode(jsonPlace.path);
  // The settings of the page apply only when the JSON place isn't inside a nested node and the
  // edited node is itself the root.
  const ofNode = settingsAt(jsonPlace, isRoot && !known.path.length, vocabulary);
  const row = rowAt(ofNode, path);
  // The first surrounding record that names a function or a validator stands for the row, since
  // its choice can decide which further settings the row has.
  const calling = jsonPlace.around.find((record) => record.function || record.validator);
  const settings = row ? rowSettings(row.list, calling ?? {}, vocabulary) : ofNode;
  const place = row ? row.place : path.join('.');
  return jsonPlace.isKey ? keysBelow(settings, place) : valuesOf(settings[place], known);
}

/** The path from the innermost node on: fields, rows and columns are nodes of their own. */
function inNode(path: readonly string[]): { path: readonly string[]; isRoot: boolean } {
  // Cuts off one level per call: ['properties', 'a', 'items', 'uiSchema'] loses two steps, then
  // one, and leaves ['uiSchema']. For a column three go, as in ['listSchema', 'displayColumns',
  // 'a', 'title'].
  const [first, second] = path;
  const steps =
    first === 'properties' || first === 'definitions' ? 2 : first === 'items' ? 1 : second === 'displayColumns' ? 3 : 0;
  // A path too short for its steps, such as ['properties'] alone, still belongs to the outer node.
  // isRoot: false must follow the spread, because the innermost call returns true.
  return steps && path.length >= steps ? { ...inNode(path.slice(steps)), isRoot: false } : { path, isRoot: true };
}

/**
 * Moves a table below a place: a key x under 'listSchema' becomes 'listSchema.x'.
 */
const below = (place: string, settings: Settings): Settings => mapKeys(settings, (_, key) => `${place}.${key}`);

const TYPE: Settings = {
  type: {
    kind: 'choice',
    label: ['类型', 'Type'],
    choices: SCHEMA_TYPE.map((type) => [type, typeText(type), typeText(type)]),
  },
};

/**
 * The settings of all value types are merged, whatever type the node has. Later spreads win, so a
 * widget's own setting replaces a common one of the same key; an unknown widget adds nothing.
 */
function settingsAt({ around }: JsonPlace, isPage: boolean, { widgets }: Vocabulary): Settings {
  const widget = around.find(({ widgetName }) => widgetName)?.widgetName ?? '';
  return {
    ...TYPE,
    ...Object.assign({}, ...Object.values(valueSettings)),
    ...(isPage ? pageSettings : fieldSettings),
    ...below('listSchema', { ...listSettings, ...furtherListSettings, ...pickedRowSettings, ...screenListSettings }),
    ...below('uiSchema.uiWidget.uiConfig', { ...(commonSettings as Settings), ...widgets.get(widget)?.settings }),
  };
}

const LISTS = ['linkCalc', 'rules', 'refDataGetters', 'buttons'];

/** The setting whose rows hold the place, and the place in the row. */
function rowAt(settings: Settings, path: readonly string[]): { list: Setting; place: string } | undefined {
  // Tries ever longer beginnings of the path, so the outermost list is the one found.
  for (const at of path.keys()) {
    const list = settings[path.slice(0, at + 1).join('.')];
    if (!list || !LISTS.includes(list.kind)) continue;
    // For a list at x, ['x', 'message'] gives the place 'message'. Getters are a record, so their
    // own key is skipped as well: ['x', 'a', 'function'] gives 'function'.
    return { list, place: path.slice(at + (list.kind === 'refDataGetters' ? 2 : 1)).join('.') };
  }
  return undefined;
}

function keysBelow(settings: Settings, place: string): JsonCompletion[] {
  // At the top the place is '' and so is start, which lets every key through. Elsewhere the dot
  // keeps 'ab.c' from counting as below 'a'.
  const start = place && `${place}.`;
  const found = new Map<string, string | undefined>();
  for (const [key, { label }] of Object.entries(settings)) {
    if (!key.startsWith(start)) continue;
    const [name = '', ...further] = key.slice(start.length).split('.');
    // A name that is only a step towards deeper settings is offered once, without a label. If it
    // is a setting too, its label wins in either order: 'a.b' then 'a' overwrites the bare entry,
    // and 'a' then 'a.b' leaves the label alone.
    if (!further.length || !found.has(name)) found.set(name, further.length ? undefined : said(label));
  }
  return [...found].map(([value, text]) => ({ value, text }));
}

/**
 * A place without a setting offers nothing. Switches and choices are answered here, and other
 * kinds by optionsFor, which is given no neighbours.
 */
function valuesOf(setting: Setting | undefined, known: Known): JsonCompletion[] {
  if (!setting) return [];
  const { kind, choices = [] } = setting;
  if (kind === 'switch') return [{ value: true }, { value: false }];
  if (kind === 'choice') return choices.map(([value, ...words]) => ({ value, text: said(words) }));
  return optionsFor(known, setting, {}).map(({ value, text }) => ({ value, text }));
}
