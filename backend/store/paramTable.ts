import type { Store, Stored } from '@backend/server/contract';
import { firstBy } from './finding';

/** The document of a parameter type, whose `items` are the codes with their names. */
export const paramTable = (store: Store, typeName = ''): Stored | undefined => byType(store.all('pm_param'), typeName);

const byType = firstBy(({ content }) => content.formData.typeName);

type Item = { name: string; shortName?: string; state?: string; description?: string };

export const paramItems = (store: Store, typeName: string): readonly Item[] =>
  (paramTable(store, typeName)?.content.formData.items ?? []) as Item[];

/** The value of a setting: what stands under "01" in its type. */
export const settingOf = (store: Store, typeName: string): string | undefined =>
  paramItems(store, typeName).find(({ name }) => name === '01')?.shortName;

/** Whether a user holds one of the roles that a type lists. */
export const isListedRole = (store: Store, typeName: string, roleCodes: readonly string[]): boolean =>
  paramItems(store, typeName).some(({ name, state = '有效' }) => state === '有效' && roleCodes.includes(name));
