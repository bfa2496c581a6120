/**
 * Who may still change the papers of a process: the files that were uploaded for it, and the office documents that its
 * steps write. What a request or a screen says can only allow less.
 */
import { isAmong, type Owned, rules, writersOf } from '@backend/server/collectionRules';
import type { Store } from '@backend/server/contract';
import { mayChangeCustomerOf } from '@backend/server/customerRights';
import { idsIn } from '@/core/values';
import type { UnitOfStation } from './definition';
import { definitions, documentsOf, isDecidedOn, stationId, stationOf } from './definitions';
import { contextOf, unitsAt } from './engine';
import {
  decidingOn,
  documentsWithRow,
  type Found,
  LINKS,
  processOfPaper,
  recordsBehind,
  recordsWithPlace,
  uploaderOf,
} from './paperOwners';
import type { Acting } from './people';
import { isFor, isOpen, itemsOf, type Process, runningRecords, workItems } from './records';
import { worksOn } from './sight';
import { mainsOf, mayFillIn } from './subjects';

type Sees = Pick<Acting, 'store' | 'user'>;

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

/** What an office document is written about: a record, or a row of one. */
const SUBJECT = ['uniqueId', 'rowOf'];

/** Nobody changes the own papers in a decision that is with others, nor a customer those of what was decided. */
function mayChangeOwn(sees: Sees, file: Owned): boolean {
  const { store, user } = sees;
  const deciding = decidingOn(store, file);
  if (deciding.length) return deciding.some(({ id }) => worksOn(sees, id));
  return !user.isPartner || !isSettled(store, file);
}

const isSettled = (store: Store, file: Owned): boolean =>
  documentsWithRow(store, file).some(([, { status }]) => status === 'RELEASE');

/** What others have filed is changed by whoever works on what it belongs to. */
function mayChangeOthers(sees: Sees, file: Owned): boolean {
  const { store } = sees;
  const records = recordsBehind(store, file, LINKS);
  if (records.length) return mayChangeAll(sees, records);
  const deciding = decidingOn(store, file);
  if (deciding.length) return deciding.every(({ id }) => worksOn(sees, id));
  const found = recordsWithPlace(store, file);
  return found.length > 0 && mayChangeAll(sees, found);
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

/** By each of these, screens and processes find papers of what is decided on. */
const PLACES = ['fileId', 'uniqueId', 'applyId'];

/** Who names an own case besides adds nothing to what others decide on, nor a customer to what was decided. */
function isWithOthers({ store, user }: Sees, { content }: Owned, own: Process | undefined): boolean {
  const { formData } = content;
  return PLACES.filter((place) => formData[place]).some((place) => {
    const paper = { content: { formData: { [place]: formData[place] } } };
    const deciding = decidingOn(store, paper);
    if (!deciding.length) return Boolean(own) && user.isPartner && isSettled(store, paper);
    return !deciding.some(({ id }) => id === own?.id || worksOn({ store, user }, id));
  });
}

/** Whoever works on a process adds files and changes the own ones; some steps give their users more, or for longer. */
export function mayChangeFile({ store, user }: Sees, file: Owned): boolean {
  // What a customer was billed stays as it is.
  if (file.content.formData.ticketNum) return false;
  const isUploader = uploaderOf(file) === user.id;
  if (user.isPartner && !isUploader) return false;
  const process = processOfPaper(store, file);
  if (isWithOthers({ store, user }, file, process)) return false;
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
