/** Finds the named rules of pluginContract.ts and runs them. */

import { businessDate, now } from '@/core/clock';
import { Document, strict } from '@/core/documents';
import { message, modal } from '@/core/notices';
import { signedInUser } from '@/core/user';
import type { NameTable } from './nameTable';
import type { Family, PluginServices, RuleOf } from './pluginContract';

let tables: ReadonlyMap<Family, NameTable<unknown>> | undefined;

/** Loads the rules of all areas, which come in one piece; `findRule` knows none before. */
export async function loadRules(): Promise<void> {
  tables ??= (await import('./pluginTables')).tables;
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
  const rule = tables?.get(family)?.get(name) as ((call: unknown, services: PluginServices) => never) | undefined;
  return rule && ((call) => rule(call, services));
}
