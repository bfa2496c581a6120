/*
 * Gathers the rules that plugin files export into one table per family while the module loads, so
 * an importer finds `tables` already filled. `ruleEntries` reads those tables afterwards and joins
 * each name with the settings and title declared in the same set of files.
 */
import { NameTable } from '../nameTable';
import type { Entry, Settings, Words } from '../settings';
import type { Aliases, Family, RuleSettings, Rules, RuleTitles } from './pluginContract';

/**
 * The keys double as the export names looked up in each plugin file; the values are the words used
 * in error messages. `satisfies` makes a family without an entry here a type error.
 */
const FAMILIES = {
  validators: 'validator',
  beforeSave: 'before-save hook',
  beforeCreate: 'before-create function',
  initFormData: 'initial-data function',
  displayFun: 'display getter',
  refData: 'reference-data getter',
  linkCalc: 'field-change processor',
  afterQuery: 'after-query function',
} as const satisfies Record<Family, string>;

const files = import.meta.glob<Partial<Rules> & { aliases?: Aliases; settings?: RuleSettings; titles?: RuleTitles }>(
  ['/src/**/plugins/**/*.ts', '!/src/**/*.test.ts'],
  { eager: true },
);

/** The named rules of all areas, per family. */
export const tables = new Map<Family, NameTable<unknown>>();

for (const [family, kind] of Object.entries(FAMILIES) as [Family, string][]) {
  const table = new NameTable<unknown>(kind);
  for (const [path, file] of Object.entries(files)) {
    for (const [name, rule] of Object.entries(file[family] ?? {})) table.add(name, rule, path);
    // An alias may name a rule from a file that comes later in this loop, so its target need not
    // be in the table yet.
    for (const [name, target] of Object.entries(file.aliases?.[family] ?? {})) table.addAlias(name, target);
  }
  tables.set(family, table);
}

/** What schemas can tell each rule, by all names of it. */
export function ruleEntries(): Readonly<Record<Family, ReadonlyMap<string, Entry>>> {
  const entriesOf = (family: Family): ReadonlyMap<string, Entry> => {
    const declared: Record<string, Settings | undefined> = {};
    const titled: Record<string, Words | undefined> = {};
    for (const { settings, titles } of Object.values(files)) {
      // When two files declare settings for the same rule, the later record replaces the earlier
      // one whole; their keys aren't merged.
      Object.assign(declared, settings?.[family]);
      Object.assign(titled, titles?.[family]);
    }
    const names = [...(tables.get(family)?.entries() ?? [])];
    const unknown = [...Object.keys(declared), ...Object.keys(titled)].find((name) => !tables.get(family)?.get(name));
    if (unknown)
      throw new Error(`settings or a title are declared for the ${FAMILIES[family]} "${unknown}", which doesn't exist`);
    const entryOf = (name: string) => ({ settings: declared[name] ?? {}, title: titled[name] });
    // An alias shows what its target declares: with `oldName` standing for `newName`, the entry
    // `oldName` gets the settings and title of `newName`, and `aliasOf` is "newName".
    return new Map(names.map(([name, , aliasOf]) => [name, { ...entryOf(aliasOf ?? name), aliasOf }]));
  };
  return Object.fromEntries([...tables.keys()].map((family) => [family, entriesOf(family)])) as ReturnType<
    typeof ruleEntries
  >;
}
