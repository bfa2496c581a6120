/**
 * Moves processes: begins them, hands work items out, and takes each operation to where it leads. Everything an operation
 * writes stands or falls together, and of two people who press at the same moment the second one finds the step done.
 */

import { namesOthers } from '@backend/server/customers';
import { inBoth } from '@backend/server/texts';
import { newId, timeText } from '@backend/store/store';
import { save, withFields } from '@backend/store/versions';
import { idsIn } from '@/core/values';
import { engineTexts, taskguideConstants as words, workflowRights } from '@/workflow/constants';
import type { OperationRequest } from '@/workflow/records';
import {
  isOpinion,
  type OperationOfStation,
  type ProcessDefinition,
  type ProcessEnd,
  type Station,
  type Transition,
  type UnitOfStation,
} from './definition';
import {
  actsOf,
  definitionId,
  definitions,
  documentsOf,
  findDefinition,
  receiving,
  stationId,
  stationOf,
  transitionsOf,
} from './definitions';
import { EngineFailure, tooLate, Unfit } from './failure';
import { isFilledIn } from './pageFields';
import { type Acting, canDo, candidatesOf, heirOf, holdersOf, nameOf, takersFrom } from './people';
import {
  isFor,
  isOpen,
  itemsOf,
  opinions,
  type Process,
  processes,
  type Taker,
  type WorkItem,
  workItems,
} from './records';
import { restsOn, settle, withoutOthers } from './subjects';

/** The collection in which pages find the context of a process. */
export const RECORDS = 'flow_business_record';

/** What an operation did, and who has the work now. */
export interface Moved {
  item: WorkItem;
  steps: { message: string; messageUser: string[] }[];
}

export function start(
  acting: Acting,
  procDefId: string,
  given: Record<string, unknown>,
  exampleId?: string,
): WorkItem[] {
  const { store, user, now } = acting;
  const definition = findDefinition(procDefId);
  const [first] = definition?.stations ?? [];
  if (!definition || !first)
    throw new EngineFailure([`没有流程定义“${procDefId}”`, `There is no process definition "${procDefId}"`]);
  if (definition.isTest && !user.may(workflowRights.test)) throw new EngineFailure('您没有发起测试流程的权限');
  const isOwn = !user.isPartner || !namesOthers(store, user.id, given);
  if (!isOwn || (user.isPartner && !candidatesOf(store, first, given).includes(user.id))) {
    throw new EngineFailure('您没有发起该流程的权限');
  }
  const { key, name, begins } = definition;
  return store.together(() => {
    const id = exampleId ?? newId();
    const started = { processId: id, definitionId: definitionId(key), context: given, store, user, now };
    // The examples begin in the past, with documents that are there.
    const begun = !exampleId && definition.onStart?.(started);
    const context = { ...(exampleId ? given : withoutOthers(acting, definition, given)), ...begun };
    const year = now.getFullYear();
    const process: Process = {
      id,
      number: `${year}${String(store.nextNumber(`process:${year}`)).padStart(6, '0')}`,
      key,
      creatorId: user.id,
      startedAt: timeText(now),
      state: words.STATE_RUNNING,
      attributes: { ...begins, 'creator.id': user.id, 'creator.name': user.name, ...asTexts(context) },
    };
    processes.put(store, process);
    const content = { flowName: name, flowDefId: definitionId(key), flowState: 'R', formData: context };
    save(store, RECORDS, { id: process.id, content }, user.id);
    // Whoever may do the first step goes on with it at once.
    const candidates = candidatesOf(store, first, contextOf(store, process));
    return enter(acting, process, first, { candidates: candidates.includes(user.id) ? [user.id] : candidates });
  });
}

/** The work item as somebody works on it. The first one who opens it has it from then on. */
export function open({ store, user }: Acting, id: string): WorkItem {
  const item = workItems.find(store, id);
  const process = item && processes.find(store, item.processId);
  if (!item || !process) throw new EngineFailure('该任务已被其他人员接收', engineTexts.taken);
  if (!isOpen(process) && item.kind !== 'copy') throw new EngineFailure('该流程已结束', engineTexts.ended);
  if (!isOpen(item) || !isFor(item, user.id)) throw new EngineFailure('该任务已被其他人员接收', engineTexts.taken);
  if (item.holderId) return item;
  const state = item.isReturned ? words.STATE_BACKRUNNING : words.STATE_RUNNING;
  return workItems.put(store, { ...item, holderId: user.id, state });
}

/** The same for whoever begins to read it: what the step works on becomes that of the day. */
export function openAnew(acting: Acting, id: string): WorkItem {
  const { store, user, now } = acting;
  return store.together(() => {
    const item = open(acting, id);
    const process = processOf(acting, item);
    if (item.kind === 'step') {
      stationOf(process.key, item.act).onOpened?.({ context: subjectOf(store, process), store, user, now });
    }
    return item;
  });
}

export function submit(acting: Acting, item: WorkItem, param: OperationRequest['param'], operation: Chosen): Moved {
  const { store } = acting;
  const process = processOf(acting, item);
  const open = openUnit(store, process, item);
  if (open && !operation.isEarly) {
    const [name, english] = inBoth(open.name);
    throw new EngineFailure([`业务单元【${name}】未完成`, `The step "${english}" is not complete`]);
  }
  demandOpinion(store, process, item, operation);
  try {
    return store.together(() => sendOn(acting, process, item, param, operation));
  } catch (error) {
    const [applying] = definitionOf(process).stations;
    throw error instanceof Unfit && item.act !== applying?.act ? error.forOthers : error;
  }
}

function sendOn(
  acting: Acting,
  process: Process,
  item: WorkItem,
  param: OperationRequest['param'],
  operation: Chosen,
): Moved {
  const { store, user, now } = acting;
  const tell = (values: Record<string, unknown>) => noteInRecord(acting, process, values);
  const { isEarly } = operation;
  const context = subjectOf(store, process);
  stationOf(process.key, item.act).onSent?.({ context, store, user, now, isEarly, tell }, item);
  definitionOf(process).demands?.({ processId: process.id, context: subjectOf(store, process), store, now });
  const done = finish(acting, item, { state: words.STATE_COMPLETED, operation: operation.id });
  const others = itemsOf(store, process.id).filter(({ group, kind }) => group === item.group && kind === 'step');
  const waiting = others.filter(isOpen);
  if (waiting.length) return { item: done, steps: told(store, process, waiting, '仍在处理：') };
  return { item: done, steps: goOn(acting, process, done, param, operation) };
}

/** The steps of a station, as far as the case needs them. */
export function unitsAt(store: Acting['store'], process: Process, { units }: Station): readonly UnitOfStation[] {
  const context = contextOf(store, process);
  return units
    .filter(({ when }) => !when || when(context))
    .map((unit) => (typeof unit.required === 'function' ? { ...unit, required: unit.required(store, context) } : unit));
}

/** A station that asks for an opinion decides nothing without one. To approve is an opinion in itself. */
function demandOpinion(store: Acting['store'], process: Process, item: WorkItem, { id }: Chosen): void {
  if (id === 'approve' || !unitsAt(store, process, stationOf(process.key, item.act)).some(isOpinion)) return;
  const { opinion, agree } = opinions.find(store, item.id) ?? {};
  if (!opinion && !agree) throw new EngineFailure('请在岗位意见中填写意见');
}

/** The first step that has to be complete before the work leads on. */
export const openUnit = (
  store: Acting['store'],
  process: Process,
  item: Pick<WorkItem, 'act' | 'done'>,
): UnitOfStation | undefined =>
  unitsAt(store, process, stationOf(process.key, item.act)).find(
    (unit) => (unit.required ?? true) && !isDone(store, process, item, unit),
  );

/** Whether a step was completed, and what it said then is still there and still true. */
export function isDone(
  store: Acting['store'],
  process: Process,
  { act, done }: Pick<WorkItem, 'act' | 'done'>,
  { id, page, holds }: UnitOfStation,
): boolean {
  if (!done.includes(id)) return false;
  const context = contextOf(store, process);
  const filledIn = documentsOf(definitionOf(process)).find(({ pages }) => pages[page]);
  const written = filledIn?.pages[page];
  const document = filledIn && store.find(filledIn.collection, String(context[filledIn.key] ?? ''));
  if (written && !(document && isFilledIn(store, written, document))) return false;
  const at = { processDefinitionId: definitionId(process.key), actDefId: stationId(process.key, act) };
  return !holds || holds(store, context, at);
}

type Chosen = Pick<OperationOfStation, 'id' | 'name' | 'attributes' | 'isEarly'>;

/** Leads from the last item of a group to what follows. */
function goOn(
  acting: Acting,
  process: Process,
  item: WorkItem,
  param: OperationRequest['param'],
  operation: Chosen,
): Moved['steps'] {
  const { store } = acting;
  const after = item.group;
  const straight = straightTo(acting, process, item);
  if (straight) {
    const station = stationOf(process.key, straight.act);
    const there = straight.userIds
      .map((id) => heirOf(store, station, process, id))
      .filter((id) => canDo(store, process, station.act, id));
    const entry = { after, candidates: there.length ? there : undefined };
    return told(store, process, enter(acting, process, station, entry));
  }
  const ways = waysOn(acting, process, item, operation.id);
  const way = param.branchId ? ways.find((one) => branchId(process.key, one) === param.branchId) : ways[0];
  if (!way) throw new EngineFailure('流程没有可以提交到的下一岗位');
  if (way.to === 'end') return end(acting, process, 'approved');

  const group = newId();
  const [only, ...others] = receiving(process.key, way);
  const entered = actsOf(way).flatMap((act) => {
    const station = stationOf(process.key, act);
    const isOnly = station === only && !others.length;
    const chosen = idsIn(param.workers?.[stationId(process.key, act)] ?? (isOnly && param.userId));
    const offered = receiversOf(acting, process, station, operation);
    if (chosen.some((id) => !offered.includes(id))) throw new EngineFailure('所选的执行人不在可选范围内');
    const done = leftAt(store, process, station);
    return enter(acting, process, station, { after, group, candidates: chosen.length ? chosen : offered, done });
  });
  return told(store, process, entered);
}

/** What is complete already where the work was handed on early, for something that was missing. */
function leftAt(store: Acting['store'], process: Process, station: Station): readonly string[] {
  const last = itemsOf(store, process.id).findLast(({ act, kind }) => act === station.act && kind === 'step');
  const isEarly = station.operations.find(({ id }) => id === last?.operation)?.isEarly;
  return last && isEarly ? filledIn(station, last) : [];
}

/** What was filled in stays so; the opinion is a new one. */
export const filledIn = ({ units }: Station, { done }: WorkItem): readonly string[] =>
  done.filter((id) => !units.some((unit) => unit.id === id && isOpinion(unit)));

/** Where whoever sent the work back wants to have it, as long as what was decided there is still the same. */
export function straightTo({ store }: Acting, process: Process, { goesTo }: WorkItem): WorkItem['goesTo'] {
  return goesTo && goesTo.decided === decidedAt(store, process, goesTo.act) ? goesTo : undefined;
}

export const decidedAt = (store: Acting['store'], process: Process, act: number): string =>
  (stationOf(process.key, act).decided ?? restsOn(definitionOf(process)))(store, contextOf(store, process));

/** The transitions that hold, the default one first. */
export const waysOn = ({ store }: Acting, process: Process, item: WorkItem, operation: string): Transition[] => {
  const facts = { operation, context: contextOf(store, process) };
  const ways = transitionsOf(process.key, stationOf(process.key, item.act));
  const holding = ways.filter(({ when }) => when?.(facts));
  // Nobody chooses the usual way to go round those whom the case asks for.
  return holding.length ? holding : ways.filter(({ when }) => !when);
};

/** By which a user names a transition. */
export const branchId = (key: string, transition: Transition): string =>
  transition.to === 'end'
    ? 'END'
    : receiving(key, transition)
        .map(({ act }) => stationId(key, act))
        .join();

/** Some operations go to anybody who holds a role of their own. */
export const receiversOf = ({ store }: Acting, process: Process, station: Station, { attributes }: Chosen): string[] =>
  attributes?.roleCode
    ? holdersOf(store, [attributes.roleCode])
    : candidatesOf(store, station, contextOf(store, process), process);

interface Entry {
  candidates?: readonly string[];
  after?: string;
  group?: string;
  done?: readonly string[];
  isReturned?: boolean;
  goesTo?: WorkItem['goesTo'];
}

/** Begins a station: one work item for whoever comes first, or one for each. */
export function enter(acting: Acting, process: Process, station: Station, entry: Entry): WorkItem[] {
  const { store, now } = acting;
  const { group = newId(), done = [] } = entry;
  const { candidates = candidatesOf(store, station, contextOf(store, process), process) } = entry;
  const takers = takersFrom(acting, process, station, candidates);
  if (!takers.length) throw new EngineFailure('没有配置下一环节执行人，请联系管理员进行配置', engineTexts.nobodyNext);
  const forEach = (station.together && !entry.isReturned) || station.copy;
  const sets: (readonly Taker[])[] = forEach ? takers.map((taker) => [taker]) : [takers];
  return sets.map((set) =>
    workItems.put(store, {
      id: newId(),
      processId: process.id,
      act: station.act,
      kind: station.copy ? 'copy' : 'step',
      group,
      after: entry.after,
      takers: set,
      state: words.STATE_NOTSTARTED,
      startedAt: timeText(now),
      done,
      attributes: {},
      isReturned: entry.isReturned,
      goesTo: entry.goesTo,
    }),
  );
}

/** Ends a work item. What was stored up to now is what it shows from then on. */
export function finish(acting: Acting, item: WorkItem, change: Partial<WorkItem>): WorkItem {
  const { store, user, now } = acting;
  const endedAt = timeText(now);
  const holderId = item.holderId ?? user.id;
  const saved = noteSave(acting, { ...item, holderId });
  return workItems.put(store, { ...saved, ...change, endedAt });
}

/** Notes in item and process who stored documents last, and when. */
function noteSave({ store, now }: Acting, item: WorkItem): WorkItem {
  const latest = { latestWid: item.id, latestTime: timeText(now) };
  setAttributes(store, item.processId, latest);
  return workItems.put(store, { ...item, attributes: { ...item.attributes, ...latest } });
}

export function setAttributes(store: Acting['store'], processId: string, values: Record<string, unknown>): void {
  const process = processes.find(store, processId);
  if (process) processes.put(store, { ...process, attributes: { ...process.attributes, ...asTexts(values) } });
}

/** What a process decides on is named in its record, which says whose document that can be; the engine's copy follows it. */
export function namesSame(store: Acting['store'], processId: string, values: Record<string, unknown>): boolean {
  const process = processes.find(store, processId);
  const known: Record<string, unknown> = store.find(RECORDS, processId)?.content.formData ?? {};
  const decided = process ? documentsOf(definitionOf(process)) : [];
  return decided.every(({ key }) => !values[key] || values[key] === known[key]);
}

export function setItemAttributes(store: Acting['store'], item: WorkItem, values: Record<string, unknown>): void {
  workItems.put(store, { ...item, attributes: { ...item.attributes, ...asTexts(values) } });
}

/** A step of the work item is complete, or has to be done again. Either way documents have just been stored. */
export function markUnit(acting: Acting, item: WorkItem, unitId: string, isDone: boolean): void {
  const { key } = processOf(acting, item);
  const { units, associated = [] } = stationOf(key, item.act);
  if (![...units, ...associated].some(({ id }) => id === unitId)) throw new EngineFailure('该岗位没有此业务单元');
  const others = item.done.filter((id) => id !== unitId);
  acting.store.together(() => noteSave(acting, { ...item, done: isDone ? [...others, unitId] : others }));
}

const ENDS: Record<ProcessEnd['outcome'], string> = {
  approved: words.STATE_COMPLETED,
  vetoed: words.STATE_TERMINATED,
  terminated: words.STATE_TERMINATED,
  aborted: words.STATE_ABORTED,
};

/** Ends the process, and with it whatever is open in it but the copies, which can still be read. */
function end(acting: Acting, process: Process, outcome: ProcessEnd['outcome']): Moved['steps'] {
  const { store, user, now } = acting;
  closeOthers(acting, process);
  const current = processes.find(store, process.id) ?? process;
  processes.put(store, { ...current, state: ENDS[outcome], endedAt: timeText(now) });
  const record = store.find(RECORDS, process.id);
  if (record) {
    const { formData } = record.content;
    const content = { ...record.content, flowState: 'H', formData };
    const ended = save(store, RECORDS, { ...record, content }, user.id);
    settle(definitionOf(process), { outcome, context: formData, record: ended, store, now });
  }
  return [{ message: '流程已结束', messageUser: [] }];
}

export function closeOthers({ store, now }: Acting, process: Process, but?: string): void {
  for (const item of itemsOf(store, process.id)) {
    if (item.id === but || item.kind === 'copy' || !isOpen(item)) continue;
    workItems.put(store, { ...item, state: words.STATE_TERMINATED, endedAt: timeText(now) });
  }
}

export type Stop = Exclude<ProcessEnd['outcome'], 'approved'>;

/** Ends the whole process by an operation of one work item. */
export function stop(acting: Acting, item: WorkItem, outcome: Stop, { id, name }: Chosen): Moved {
  const { store } = acting;
  demandOpinion(store, processOf(acting, item), item, { id, name });
  return store.together(() => {
    // The lists tell by this mark that the process was refused, not broken off.
    if (outcome === 'vetoed') setAttributes(store, item.processId, { isTerminateFJ: name });
    const done = finish(acting, item, { state: ENDS[outcome], operation: id });
    return { item: done, steps: end(acting, processOf(acting, item), outcome) };
  });
}

/** Ends a process from outside, as administrators do. */
export function terminate(acting: Acting, process: Process): Moved {
  if (!isOpen(process)) throw new EngineFailure('该流程已结束', engineTexts.ended);
  const last = itemsOf(acting.store, process.id).findLast(isOpen) ?? itemsOf(acting.store, process.id).at(-1);
  return acting.store.together(() => ({ item: last as WorkItem, steps: end(acting, process, 'terminated') }));
}

/** Offers the work again to everybody who may take it. */
export function putBack({ store }: Acting, item: WorkItem): WorkItem {
  if (item.takers.length < 2) throw new EngineFailure('没有其他人可以接收该任务，不能放回');
  return workItems.put(store, { ...item, holderId: undefined, state: words.STATE_NOTSTARTED });
}

/** Frees whatever somebody has opened in a process and others could go on with. */
export function unlock(acting: Acting, process: Process): void {
  for (const item of itemsOf(acting.store, process.id)) {
    if (isOpen(item) && item.holderId && item.takers.length > 1) putBack(acting, item);
  }
}

export function suspend({ store }: Acting, item: WorkItem, isSuspended: boolean): WorkItem {
  const running = item.isReturned ? words.STATE_BACKRUNNING : words.STATE_RUNNING;
  if ((item.state === words.STATE_SUSPENDED) === isSuspended) throw tooLate();
  return workItems.put(store, { ...item, state: isSuspended ? words.STATE_SUSPENDED : running });
}

/** Ends what stands beside the process: a copy that was read, a question that was answered. */
export function close(acting: Acting, item: WorkItem, operation: string): Moved {
  if (item.kind === 'step') throw tooLate();
  if (item.kind === 'question' && !opinions.find(acting.store, item.id)?.opinion) {
    throw new EngineFailure('请在岗位意见中填写意见');
  }
  const done = acting.store.together(() => finish(acting, item, { state: words.STATE_COMPLETED, operation }));
  return { item: done, steps: [] };
}

/** What a process is about: the engine's copy, and over it what pages have written. */
export const subjectOf = (store: Acting['store'], { id, attributes }: Process): Record<string, unknown> => ({
  ...attributes,
  ...store.find(RECORDS, id)?.content.formData,
});

/** What transitions look at: the same, and over it what the server sees. */
export function contextOf(store: Acting['store'], process: Process): Record<string, unknown> {
  const subject = subjectOf(store, process);
  return { ...subject, ...definitions.get(process.key)?.knows?.(store, subject) };
}

/** Writes into the record that pages read, as they do themselves. */
export function noteInRecord({ store, user }: Acting, { id }: Process, values: Record<string, unknown>): void {
  const record = store.find(RECORDS, id);
  if (record) save(store, RECORDS, withFields(record, values), user.id);
}

export function processOf({ store }: Acting, { processId }: WorkItem): Process {
  const process = processes.find(store, processId);
  if (!process) throw new EngineFailure('该流程已结束', engineTexts.ended);
  return process;
}

export const definitionOf = ({ key }: Process): ProcessDefinition => definitions.get(key) as ProcessDefinition;

/** Where the work went, by stations. Clients know the words before the station and translate both. */
export function told(
  store: Acting['store'],
  { key }: Process,
  items: readonly WorkItem[],
  words = '提交至',
): Moved['steps'] {
  const stations = new Map<string, string[]>();
  for (const { act, holderId, takers } of items) {
    const { name } = stationOf(key, act);
    const people = holderId ? [holderId] : takers.map(({ id }) => id);
    stations.set(name, [...(stations.get(name) ?? []), ...people.map((id) => nameOf(store, id))]);
  }
  return [...stations].map(([name, messageUser]) => ({ message: words + name, messageUser }));
}

/** The engine's copy of the context holds texts only. */
function asTexts(values: Record<string, unknown>): Record<string, string> {
  const text = (value: unknown) =>
    value === null || value === undefined ? '' : typeof value === 'object' ? JSON.stringify(value) : String(value);
  return Object.fromEntries(Object.entries(values).map(([key, value]) => [key, text(value)]));
}
