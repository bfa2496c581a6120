/** Finds the named rules of pluginContract.ts and runs them. */

import { businessDate, now } from '@/core/clock';
import { Document, strict } from '@/core/documents';
import { message, modal } from '@/core/notices';
import { signedInUser } from '@/core/user';
import { NameTable } from './nameTable';
import type { Aliases, Family, PluginServices, RuleOf, Rules } from './pluginContract';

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

const tables = new Map<Family, NameTable<unknown>>();
for (const [family, kind] of Object.entries(FAMILIES) as [Family, string][]) {
  const table = new NameTable<unknown>(kind);
  for (const [path, file] of Object.entries(files)) {
    for (const [name, rule] of Object.entries(file[family] ?? {})) table.add(name, rule, path);
    for (const [name, target] of Object.entries(file.aliases?.[family] ?? {})) table.addAlias(name, target);
  }
  tables.set(family, table);
}

export const services: PluginServices = {
  strict,
  documents: Document,
  message,
  modal,
  user: signedInUser,
  businessDate,
  now: () => now().toDate(),
};

/** The rule of that name with its services bound; nothing for an unknown name. */
export function findRule<F extends Family>(
  family: F,
  name: string,
): ((call: Parameters<RuleOf<F>>[0]) => ReturnType<RuleOf<F>>) | undefined {
  const rule = tables.get(family)?.get(name) as ((call: unknown, services: PluginServices) => never) | undefined;
  return rule && ((call) => rule(call, services));
}
