import { NameTable } from '../nameTable';
import type { Aliases, Family, Rules } from './pluginContract';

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

const files = import.meta.glob<Partial<Rules> & { aliases?: Aliases }>(
  ['/src/**/plugins/**/*.ts', '!/src/**/*.test.ts'],
  { eager: true },
);

/** The named rules of all areas, per family. */
export const tables = new Map<Family, NameTable<unknown>>();

for (const [family, kind] of Object.entries(FAMILIES) as [Family, string][]) {
  const table = new NameTable<unknown>(kind);
  for (const [path, file] of Object.entries(files)) {
    for (const [name, rule] of Object.entries(file[family] ?? {})) table.add(name, rule, path);
    for (const [name, target] of Object.entries(file.aliases?.[family] ?? {})) table.addAlias(name, target);
  }
  tables.set(family, table);
}
