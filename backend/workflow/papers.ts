/**
 * Who may still change the papers of a process: the files that were uploaded for it, and the office documents that its
 * steps write. What a request or a screen says can only allow less.
 */
import { isRecord } from '@backend/server/calls';
import { isAmong, isCopy, type Owned, rules, writersOf } from '@backend/server/collectionRules';
import type { Store, Stored } from '@backend/server/contract';
import { mayChangeCustomerOf } from '@backend/server/customerRights';

import { uniq } from 'lodash-es';
import { idsIn, listIn } from '@/core/values';
import type { UnitOfStation } from './definition';
import { definitions, documentsOf, findDefinition, isDecidedOn, stationId, stationOf } from './definitions';
import { contextOf, unitsAt } from './engine';
import type { Acting } from './people';
import { findProcess, isFor, isOpen, itemsOf, type Process, runningRecords, workItems } from './records';
import { worksOn } from './sight';
import { mainsOf, mayFillIn } from './subjects';

type Sees = Pick<Acting, 'store' | 'user'>;

/** The process to which a file belongs. */
export function processOfPaper(store: Store, { content: { formData } }: Pick<Stored, 'content'>): Process | undefined {
  const id = formData.flowID ?? formData.flowId;
  return typeof id === 'string' && id ? findProcess(store, id) : undefined;
}

/** In these steps everybody tidies up the files of all. */
const SHARED = ['newCreditApproval_Act3', 'annualReview_Act3'];

/** The step at which each risk condition of a project gets its proof, before money is paid out. */
const PROVES = ['projects/RiskProofs'];

/** Whether the user has that step, if the file is such a proof. */
function mayProve(sees: Sees, { content: { formData } }: Owned): boolean {
  const condition = sees.store.find('project_risk_condition', String(formData.flowID ?? ''));
  if (!condition) return true;
  const { projectUniqueId } = condition.content.formData;
  return runningRecords(sees.store).some(
    ({ id, content }) => content.formData.projectUniqueId === projectUniqueId && worksOn(sees, id, PROVES),
  );
}

/** What a paper outside of processes can belong to, the narrowest first. */
const LINKS = ['flowID', 'flowId', 'uniqueId', 'applyId', 'customerId', 'custId'];

/** What an office document is written about: a record, or a row of one. */
const SUBJECT = ['uniqueId', 'rowOf'];

type Found = readonly [collection: string, record: Stored];

/** The records with the first of these ids that leads to any. Anybody can write another record with the same id. */
function recordsBehind(store: Store, { content }: Owned, links: readonly string[]): readonly Found[] {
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
function decidingOn(store: Store, file: Owned, decisions = decisionsIn(store)): Stored[] {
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

function documentsWithRow(store: Store, file: Owned): Found[] {
  const ids = namedBy(store, file);
  const found = documentsWhich(store, (record) => idsHeldBy(record).some((id) => ids.includes(id)), isDecidedOn);
  const nearest = ids.map((id) => found.filter(([, record]) => idsHeldBy(record).includes(id)));
  return nearest.find(({ length }) => length) ?? [];
}

/** Nobody changes the own papers in a decision that is with others, nor a customer those of what was decided. */
function mayChangeOwn(sees: Sees, file: Owned): boolean {
  const { store, user } = sees;
  const deciding = decidingOn(store, file);
  if (deciding.length) return deciding.some(({ id }) => worksOn(sees, id));
  return !user.isPartner || documentsWithRow(store, file).every(([, { status }]) => status !== 'RELEASE');
}

/** What others have filed is changed by whoever works on what it belongs to. */
function mayChangeOthers(sees: Sees, file: Owned): boolean {
  const { store } = sees;
  const records = recordsBehind(store, file, LINKS);
  if (records.length) return mayChangeAll(sees, records);
  const deciding = decidingOn(store, file);
  if (deciding.length) return deciding.every(({ id }) => worksOn(sees, id));
  const { fileId } = file.content.formData;
  // Some records have a number under which their files lie.
  const numbered = () => documentsWhich(store, ({ content }) => content.formData.fileUploadId === fileId);
  const owners = [
    () => documentsWithRow(store, file),
    () => recordsBehind(store, file, ['fileId']),
    () => (fileId ? numbered() : []),
    () => recordsBehind(store, file, ['catalogId']),
  ];
  for (const find of owners) {
    const found = find();
    if (found.length) return mayChangeAll(sees, found);
  }
  return false;
}

/** Whoever may change the record to which such a paper belongs. */
const mayChangeRecord = (sees: Sees, paper: Owned, links: readonly string[]): boolean =>
  mayChangeAll(sees, recordsBehind(sees.store, paper, links));

const mayChangeAll = ({ store, user }: Sees, records: readonly Found[]): boolean =>
  records.every(([collection, record]) => {
    const { write, takes } = rules[collection] ?? {};
    if (!isAmong(user, writersOf(collection))) return false;
    if (takes) return takes(record, user, store);
    if (!isDecidedOn(collection) || (write && record.status === 'RELEASE')) return true;
    if (record.status !== 'RELEASE') return mayFillIn({ store, user }, collection, record, write);
    // What is leased names no customer; its project does.
    const mains = mainsOf(store, collection, record).map(({ found }) => found);
    return [record, ...mains].some((one) => mayChangeCustomerOf(one.content.formData, user, store));
  });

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

/** Whoever has filed it, or has it now that its customer was handed over. */
export const uploaderOf = ({ createdUserId, content }: Owned): unknown => content.formData.uploaderId ?? createdUserId;

/** Whoever works on a process adds files and changes the own ones; some steps give their users more, or for longer. */
export function mayChangeFile({ store, user }: Sees, file: Owned): boolean {
  // What a customer was billed stays as it is.
  if (file.content.formData.ticketNum) return false;
  const isUploader = uploaderOf(file) === user.id;
  if (user.isPartner && !isUploader) return false;
  const process = processOfPaper(store, file);
  if (!process) {
    return mayProve({ store, user }, file) && (isUploader ? mayChangeOwn : mayChangeOthers)({ store, user }, file);
  }
  return itemsOf(store, process.id).some((item) => {
    const isOwn = isFor(item, user.id);
    const isAtWork = isOwn && item.kind === 'step' && isOpen(item);
    if (isAtWork && (isUploader || SHARED.includes(stationId(process.key, item.act)))) return true;
    const { units } = stationOf(process.key, item.act);
    return units.some(
      ({ attributes }) =>
        attributes?.alwaysAllowUpload === 'true' && (isOwn || attributes.alwaysAllowUploadFlag === 'all'),
    );
  });
}

/** Whether the user has a step that gathers the texts of earlier ones, and writes those that nobody has written there. */
const gathers = ({ store, user }: Sees, process: Process, templateSign: unknown): boolean =>
  itemsOf(store, process.id).some(
    (item) =>
      item.kind === 'step' &&
      isOpen(item) &&
      isFor(item, user.id) &&
      stationOf(process.key, item.act).units.some(
        ({ attributes }) => templateSign && attributes?.flowExPageOfficeKey === templateSign,
      ),
  );

/** Whether a text is about what its process decides on, or a part of that, or about what the step names. */
function isOfCase(store: Store, process: Process, text: Owned, units: readonly UnitOfStation[]): boolean {
  const context = contextOf(store, process);
  const definition = definitions.get(process.key);
  const decided = (definition ? documentsOf(definition) : []).flatMap(({ key }) => idsIn(context[key]));
  const named = units.flatMap(({ attributes }) => idsIn(context[attributes?.document ?? '']));
  return recordsBehind(store, text, SUBJECT).every(
    ([, { id, content }]) =>
      [...decided, ...named].includes(id) ||
      Object.values(content.formData).some((value) => decided.includes(String(value))),
  );
}

/**
 * An office document is written in the step that it belongs to, unless it is only there to be read; outside of processes by
 * whoever may change what it is about. Opening one makes it, so who has made it says nothing.
 */
export function mayWriteText({ store, user }: Sees, text: Owned): boolean {
  // What a customer signs is worded by the firm.
  if (user.isPartner) return false;
  const process = processOfPaper(store, text);
  if (!process) {
    // Anybody can write a record with the id of a row, too.
    return [['rowOf'], [...SUBJECT, ...LINKS]].every((links) => mayChangeRecord({ store, user }, text, links));
  }
  const { workItemId, templateSign, changedBy } = text.content.formData;
  const item = workItems.find(store, String(workItemId));
  if (item?.processId !== process.id || item.kind !== 'step') return false;
  if (!isOpen(item)) return (!changedBy || changedBy === user.id) && gathers({ store, user }, process, templateSign);
  if (!isFor(item, user.id)) return false;
  const units = unitsAt(store, process, stationOf(process.key, item.act)).filter(
    ({ attributes }) => attributes?.templateSign === templateSign,
  );
  if (!isOfCase(store, process, text, units)) return false;
  return !units.length || units.some(({ attributes }) => attributes?.right !== 'true');
}
