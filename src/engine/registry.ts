/**
 * Finds widgets by the names that stored schemas use. Standing in a folder `widgets` is all it takes:
 *
 * - `src/forms/widgets/*.tsx` holds the common ones; a file may export several of them. They come in two pieces: those
 *   that lists need, too (`forms/commonWidgets.ts`), and the others when a schema names one.
 * - Widgets that bring a heavy library, draw a list, or belong to a business area, stand in a folder `widgets` of
 *   their own place, one file each, named like the widget. They are loaded when a schema names them.
 *
 * Every export whose name ends in "Widget" is a widget; `aliases` in its definition are further names.
 */
import { type ComponentType, createElement } from 'react';
import { rowSchemas, widgetNameOf } from '@/admin/templates/fields';
import type { DocumentSchema } from '@/admin/templates/types';
import type { AnyWidget, WidgetClass, WidgetDefinition } from './contract';
import { NameTable } from './nameTable';
import { loadRules } from './rules/plugins';
import type { Entry, Settings } from './settings';

type WidgetFile = Record<string, unknown>;

const table = new NameTable<AnyWidget>('widget');

function addFile(path: string, file: WidgetFile): void {
  for (const [name, member] of Object.entries(file)) {
    if (!name.endsWith('Widget') || typeof member !== 'function') continue;
    const component = member as ComponentType & { definition?: WidgetDefinition<unknown> };
    component.displayName ??= name;
    table.add(name, component as AnyWidget, path);
    for (const alias of component.definition?.aliases ?? []) table.addAlias(alias, name);
  }
}

const onDemand = import.meta.glob<WidgetFile>([
  '/src/**/widgets/**/*.tsx',
  '!/src/forms/widgets/*.tsx',
  '!/src/forms/widgets/parts/*.tsx',
  '!/src/**/*.test.tsx',
]);
const onDemandFiles = new NameTable<string>('widget');
for (const path of Object.keys(onDemand)) onDemandFiles.add(path.replace(/^.*\/(.+)\.tsx$/, '$1'), path, path);

/** A piece is loaded once, and again after a failure. */
function piece(load: () => Promise<{ files: Record<string, WidgetFile> }>): () => Promise<void> {
  let loading: Promise<void> | undefined;
  const addAll = async () => {
    for (const [path, file] of Object.entries((await load()).files)) addFile(path, file);
  };
  return () => {
    loading ??= addAll().catch((error) => {
      loading = undefined;
      throw error;
    });
    return loading;
  };
}
const loadCommon = piece(() => import('@/forms/commonWidgets'));
const loadOthers = piece(() => import('@/forms/formWidgets'));

/**
 * What asks for more than the common widgets, besides the names of others: rules that have to be there when a value
 * changes, and fields whose widget follows from something else than its name. All other rules are waited for where they
 * are called.
 */
const MORE = /"(linkCalc|validator|format|ui:[^"]*)":|"displayFun":"eval"/;

/**
 * Loads the widgets and rules that a schema is about to need, so that no field appears late. Lists and their searches do
 * with few as a rule. Unknown names are left to the drawing.
 */
export async function loadWidgets(schema: Described): Promise<void> {
  await loadCommon();
  const missing = () => [...namesIn(schema)].filter((name) => !table.get(name));
  if (!missing().length && !MORE.test(JSON.stringify(schema))) return;
  await Promise.all([loadOthers(), loadRules(), ...missing().map((name) => load(onDemandFiles.get(name)))]);
  // An old name that only the definition of a widget knows: rare enough to look into all of them.
  if (missing().length) await Promise.all(Object.keys(onDemand).map(load));
}

async function load(path: string | undefined): Promise<void> {
  const read = path && onDemand[path];
  if (read) addFile(path, await read());
}

/** Every widget there is, the heavy ones too, by all names. */
export async function allWidgets(): Promise<ReadonlyMap<string, Entry>> {
  await Promise.all([loadCommon(), loadOthers(), ...Object.keys(onDemand).map(load)]);
  const entryOf = (widget: AnyWidget, aliasOf?: string): Entry => {
    const { settings = {}, title } = (widget as Partial<WidgetClass>).definition ?? {};
    return { settings: settings as Settings, title, aliasOf };
  };
  return new Map([...table.entries()].map(([name, widget, aliasOf]) => [name, entryOf(widget, aliasOf)]));
}

type Described = Pick<DocumentSchema, 'properties' | 'definitions'>;

function* namesIn({ properties = {}, definitions = {} }: Described): Generator<string> {
  for (const field of [...Object.values(properties), ...Object.values(definitions)]) {
    const name = widgetNameOf(field);
    if (name) yield name;
    yield* namesIn(field);
    for (const row of rowSchemas(field)) yield* namesIn({ properties: { row } });
  }
}

export const findWidget = (name: string): AnyWidget | undefined => table.get(name);

/** What a widget says of itself, for those who need its defaults or texts and draw no control. */
export const findDefinition = (name: string): WidgetDefinition<unknown> | undefined =>
  (findWidget(name) as Partial<WidgetClass> | undefined)?.definition;

/** Stands in the place of a field whose schema names a widget that doesn't exist. */
export const UnknownWidget = ({ name, label }: { name: string; label: string }) =>
  createElement('div', { className: 'form-unknown', role: 'alert' }, `${label}: 找不到控件 / unknown widget "${name}"`);
