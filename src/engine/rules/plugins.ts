/** Finds the named rules of pluginContract.ts and runs them. */

import { knownUser } from '@/admin/access/Rbac';
import type { Organization } from '@/admin/access/types';
import { getBaseRate, getWeekdays, returnedSerial, serialAt } from '@/admin/params';
import { businessDate, now } from '@/core/clock';
import { Document, strict } from '@/core/documents';
import { ask, message, modal } from '@/core/notices';
import { paths } from '@/core/paths';
import { RequestFailure, strictData, strictRequest, tellFailure } from '@/core/request';
import { taskGuide } from '@/core/taskGuide';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { isUpload } from '@/files/service';
import type { NameTable } from '../nameTable';
import { say } from '../telling';
import type { Family, PluginServices, RuleOf, Rules } from './pluginContract';

let tables: ReadonlyMap<Family, NameTable<unknown>> | undefined;

/** Loads the rules of all areas, which come in one piece; `findRule` knows none before. */
export async function loadRules(): Promise<void> {
  tables ??= (await import('./pluginTables')).tables;
}

let displays: Partial<Rules['displayFun']> | undefined;

/** Loads a display function. Most stand in one small file, so that lists do without the other rules. */
export async function loadDisplay(name: string): Promise<void> {
  displays ??= (await import('@/forms/plugins/displays')).displayFun;
  if (!(name in displays)) await loadRules();
}

export const services: PluginServices = {
  strict,
  documents: Document,
  message,
  say,
  modal,
  ask,
  get: (path) => strictRequest(path),
  post: (path, body) => strictRequest(path, { method: 'POST', body }),
  tellFailure: (error) => tellFailure(error),
  baseRate: getBaseRate,
  workingDays: getWeekdays,
  user: signedInUser,
  userName: async (id) => (await knownUser(id))?.name ?? '',
  currentGroup: () => strictData<Organization>(paths.getCurrentGroup),
  serial: serialFrom,
  isUpload,
  businessDate,
  now: () => now().toDate(),
  taskGuide,
};

/** The counter stands in the address that a schema gives, "/api/param/serialNumber?moduleCode=…&pattern=000". */
async function serialFrom(url: string, failure: string, isReturnedFirst = false): Promise<string> {
  const key = new URLSearchParams(url.split('?')[1]).get('moduleCode');
  try {
    // All documents without the value that names their counter would share one.
    if (key === '') throw new Error('the counter has no name');
    return (isReturnedFirst && key && (await returnedSerial(key))) || (await serialAt(url));
  } catch (error) {
    // A lost connection is nothing for the administrator.
    if (error instanceof RequestFailure && error.kind !== 'refused') throw error;
    throw new Error(trStr(failure, 'No number could be made, please ask the administrator!'), { cause: error });
  }
}

/** The rule of that name with its services bound; nothing for an unknown name. */
export function findRule<F extends Family>(
  family: F,
  name: string,
): ((call: Parameters<RuleOf<F>>[0]) => ReturnType<RuleOf<F>>) | undefined {
  const known = tables ? tables.get(family)?.get(name) : family === 'displayFun' && displays?.[name];
  const rule = (known || undefined) as ((call: unknown, services: PluginServices) => never) | undefined;
  return rule && ((call) => rule(call, services));
}
