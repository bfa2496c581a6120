/** What papers belong to: records and their rows, and the running cases that decide on these. */
import { isRecord } from '@backend/server/calls';
import { isCopy, type Owned, rules } from '@backend/server/collectionRules';
import type { Store, Stored } from '@backend/server/contract';
import { uniq } from 'lodash-es';
import { listIn } from '@/core/values';
import { documentsOf, findDefinition, isDecidedOn } from './definitions';
import { findProcess, type Process, runningRecords } from './records';
import { mainsOf } from './subjects';

/** The process to which a file belongs. */
export function processOfPaper(store: Store, { content: { formData } }: Pick<Stored, 'content'>): Process | undefined {
  const id = formData.flowID ?? formData.flowId;
  return typeof id === 'string' && id ? findProcess(store, id) : undefined;
}

/** Whoever has filed it, or has it now that its customer was handed over. */
export const uploaderOf = ({ createdUserId, content }: Owned): unknown => content.formData.uploaderId ?? createdUserId;

/** What a paper outside of processes can belong to, the narrowest first. */
export const LINKS = ['flowID', 'flowId', 'uniqueId', 'applyId', 'customerId', 'custId'];

export type Found = readonly [collection: string, record: Stored];

/** The records with the first of these ids that leads to any. Anybody can write another record with the same id. */
export function recordsBehind(store: Store, { content }: Owned, links: readonly string[]): readonly Found[] {
  for (const link of links) {
    const id = content.formData[link];
    const found = (id ? Object.keys(rules) : []).flatMap((collection): Found[] => {
      const record = isCopy(collection) ? undefined : store.find(collection, String(id));
      return record ? [[collection, record]] : [];
    });
    if (found.length) return found;
  }
  return [];
}

/**
 * An upload for a row, or for a place in a form, has an id that begins with its own: "accessory1_process1b",
 * "contract4bvoucher1", "project1-1", "user-chenjing_row_17_0". The longest beginning comes first.
 */
function namedBy(store: Store, { content }: Owned): readonly string[] {
  const { fileId, flowID } = content.formData;
  const name = String(fileId ?? flowID ?? '');
  const ids = [...name.matchAll(/[-_]|voucher|$/g)].map(({ index }) => name.slice(0, index)).reverse();
  return ids.filter((id) => id && !store.find('sys_user', id));
}

/** The ids of a document and of its rows. */
const idsHeldBy = ({ id, content }: Stored): string[] => {
  const rows = Object.values(content.formData).flatMap((value) => listIn(value).filter(isRecord));
  return uniq([id, ...rows.flatMap((row) => [row.id, row.uniqueId].map(String))]);
};

interface Decision {
  process: Stored;
  collection: string;
  document: Stored;
}

/** The documents on which running processes decide, by their own ids and those of their rows. */
function decisionsIn(store: Store): ReadonlyMap<unknown, readonly Decision[]> {
  const found = new Map<unknown, Decision[]>();
  for (const process of runningRecords(store)) {
    const { flowDefId, formData } = process.content;
    const definition = findDefinition(String(flowDefId));
    for (const { key, collection } of definition ? documentsOf(definition) : []) {
      const document = store.find(collection, String(formData[key] ?? ''));
      if (!document) continue;
      for (const id of idsHeldBy(document)) {
        found.set(id, [...(found.get(id) ?? []), { process, collection, document }]);
      }
    }
  }
  return found;
}

/** The running processes that decide on what an upload belongs to, or for which it was filed. */
export function decidingOn(store: Store, file: Owned, decisions = decisionsIn(store)): Stored[] {
  const ids = namedBy(store, file);
  const filedIn = runningRecords(store).filter(({ id }) => ids[0]?.endsWith(`_${id}`));
  const behind = recordsBehind(store, file, LINKS).flatMap((one) =>
    mainsOf(store, ...one).flatMap(({ main, found }) =>
      (decisions.get(found.id) ?? []).filter(
        ({ collection, document }) => collection === main && document.id === found.id,
      ),
    ),
  );
  const onRow = ids.map((id) => decisions.get(id) ?? []).find(({ length }) => length) ?? [];
  return [...filedIn, ...[...behind, ...onRow].map(({ process }) => process)];
}

/** People seldom replace what others have filed, or is in force: there is no index for it. */
const documentsWhich = (
  store: Store,
  isMeant: (record: Stored) => boolean,
  isAmongThem: (collection: string) => boolean = () => true,
): Found[] =>
  Object.keys(rules)
    .filter((collection) => !isCopy(collection) && isAmongThem(collection))
    .flatMap((collection) =>
      store
        .all(collection)
        .filter(isMeant)
        .map((record): Found => [collection, record]),
    );

/** The documents that have the row, or the place, for which a file was uploaded. */
export function documentsWithRow(store: Store, file: Owned): Found[] {
  const ids = namedBy(store, file);
  const found = documentsWhich(store, (record) => idsHeldBy(record).some((id) => ids.includes(id)), isDecidedOn);
  const nearest = ids.map((id) => found.filter(([, record]) => idsHeldBy(record).includes(id)));
  return nearest.find(({ length }) => length) ?? [];
}

/** What a file belongs to that names no record itself. */
export function recordsWithPlace(store: Store, file: Owned): readonly Found[] {
  const { fileId } = file.content.formData;
  // Some records have a number under which their files lie.
  const numbered = () => documentsWhich(store, ({ content }) => content.formData.fileUploadId === fileId);
  const ways = [
    () => documentsWithRow(store, file),
    () => recordsBehind(store, file, ['fileId']),
    () => (fileId ? numbered() : []),
    () => recordsBehind(store, file, ['catalogId']),
  ];
  for (const find of ways) {
    const found = find();
    if (found.length) return found;
  }
  return [];
}

/** Tells the records to which files belong, and the running cases for which they were filed. */
export function ownersIn(store: Store) {
  const decisions = decisionsIn(store);
  return (file: Stored): { records: readonly Stored[]; cases: readonly Process[] } => {
    const begins = namedBy(store, file).map((flowID) => ({ content: { formData: { flowID } } }));
    const records = [file, ...begins].flatMap((one) => recordsBehind(store, one, LINKS));
    const deciding = decidingOn(store, file, decisions).map(({ id }) => findProcess(store, id));
    const cases = [processOfPaper(store, file), ...deciding];
    return { records: records.map(([, record]) => record), cases: cases.flatMap((one) => one ?? []) };
  };
}
