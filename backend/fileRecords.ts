/**
 * Files and their records. `webfs_file` holds those of uploads, `pageoffice_file` those of documents that were made from
 * templates. Callers name either for a made document, so an id finds its file in both.
 */
import type { Call, Stored } from './contract';
import { remove } from './versions';

export const FILES = 'webfs_file';
export const MADE = 'pageoffice_file';
const TABLES = [FILES, MADE];

/** The record of a file that the user may have: whoever sees it in one place must see it wherever it stands. */
export function fileRecord({ store, internals }: Call, name: string, id: string): Stored | undefined {
  const places = TABLES.includes(name) ? [name, ...TABLES] : [name];
  const record = places.map((place) => store.find(place, id)).find(Boolean);
  // Anybody can write another record with the same id.
  const isHidden = TABLES.some(
    (table) => record && internals.store.find(table, record.id) && !store.find(table, record.id),
  );
  return isHidden ? undefined : record;
}

/** Removes documents; with the record of a file goes the file. */
export async function removeDocuments(call: Call, name: string, given: readonly string[]): Promise<{ count: number }> {
  const { store, internals } = call;
  const found = given.flatMap(
    (id) => (TABLES.includes(name) ? fileRecord(call, name, id) : store.find(name, id)) ?? [],
  );
  const ids = found.map(({ id }) => id);
  if (!TABLES.includes(name)) return { count: remove(store, name, ids) };
  const counts = store.together(() => TABLES.map((table) => remove(store, table, ids)));
  await internals.files.remove(
    found.flatMap(({ id, content }) => [id, ...versionsOf(id, content.formData.fileVersion)]),
  );
  return { count: Math.max(...counts) };
}

/** Under what the file of an earlier version is kept. */
export const earlierVersion = (id: string, fileVersion: number): string => `${id}~${fileVersion}`;

const versionsOf = (id: string, newest: unknown) =>
  Array.from({ length: Math.max(Number(newest) - 1 || 0, 0) }, (_, index) => earlierVersion(id, index + 1));
