/**
 * Cases stay with people who can go on with them: they go along with their customer, and leave whoever left the firm or lost
 * the role for a step.
 */
import { FILES } from '@backend/files/tables';
import type { Store } from '@backend/server/contract';
import { COMPANIES, looksAfter } from '@backend/server/customerRights';
import { withFields } from '@backend/store/versions';
import { memoize, omit, uniqBy } from 'lodash-es';
import { idsIn } from '@/core/values';
import { taskguideConstants as words } from '@/workflow/constants';
import { definitions, stationOf } from './definitions';
import { contextOf, RECORDS, subjectOf } from './engine';
import { ownersIn, uploaderOf } from './paperOwners';
import {
  type Acting,
  canDo,
  candidatesOf,
  heirOf,
  holdersOf,
  isActive,
  isColleague,
  isOfManagers,
  mayStandIn,
  takersFrom,
} from './people';
import { isOpen, itemsOf, type Process, processes, type Taker, type WorkItem, workItems } from './records';

type At = Pick<Acting, 'store' | 'now'>;

interface Move {
  from: string;
  to: string;
  /** Only what is about them. */
  customers?: readonly string[];
  /** Approvals, too. */
  isAnyStep?: boolean;
}

/** For services that have checked who asks. */
export function moveTasks(at: At, { from, to, customers, isAnyStep }: Move): void {
  // Whoever looked for the heir of somebody who is his own would never find him.
  if (from === to) return;
  const { store } = at;
  const isMeant = (process: Process) => !customers || isAbout(store, process, customers, from);
  store.together(() => {
    const passed = customers ? processes.all(store).filter(isOpen).filter(isMeant) : [];
    for (const process of passed) noteHeir(store, process, from, to);
    for (const item of workItems.all(store)) {
      if (!isOpen(item) || !isWorkOf(item, from)) continue;
      const process = processes.find(store, item.processId);
      if (!process || !isMeant(process)) continue;
      const station = stationOf(process.key, item.act);
      if (!isAnyStep && !isOfManagers(station)) continue;
      if (item.kind === 'step' && station.roles && !holdersOf(store, station.roles).includes(to)) continue;
      const others = item.takers.filter(({ id, standsFor }) => ![id, standsFor].includes(from) && id !== to);
      const next = item.kind === 'step' ? takersFrom(at, process, station, [to]) : [{ id: to }];
      offer(store, item, item.holderId ? next : [...others, ...next]);
    }
  });
}

/** Steps that come later, or come back, find who has the customer by then. */
function noteHeir(store: Store, process: Process, from: string, to: string): void {
  processes.put(store, { ...process, heirs: { ...omit(process.heirs, to), [from]: to } });
  const record = store.find(RECORDS, process.id);
  // Pages name the manager of the customer.
  if (record?.content.formData.primaryMG === from) store.put(RECORDS, withFields(record, { primaryMG: to }));
}

/** With a customer go the files that its manager had for it, and for its cases: who has them now replaces them. */
export function passFiles(store: Store, { from, to, customers }: Required<Omit<Move, 'isAnyStep'>>): void {
  const ownersOf = ownersIn(store);
  for (const file of store.all(FILES).filter((one) => uploaderOf(one) === from)) {
    const { records, cases } = ownersOf(file);
    const concerned = [
      ...records.flatMap(({ id, content }) => [id, ...idsIn(content.formData.custId)]),
      ...cases.flatMap((process) => customersOf(store, process)),
    ];
    if (concerned.some((id) => customers.includes(id))) store.put(FILES, withFields(file, { uploaderId: to }));
  }
}

function offer(store: Store, item: WorkItem, takers: readonly Taker[]): void {
  workItems.put(store, { ...item, takers, holderId: undefined, state: words.STATE_NOTSTARTED });
}

/** Whether it waits for this user, or for somebody who stands in for him. */
const isWorkOf = ({ holderId, takers }: WorkItem, userId: string): boolean =>
  takers.some(({ id, standsFor }) => (!holderId || id === holderId) && [id, standsFor].includes(userId));

/** The customers of a case. Some only choose them in the document that they fill in. */
function customersOf(store: Store, process: Process): string[] {
  const context = subjectOf(store, process);
  const named = idsIn(context.custId);
  const { subject } = definitions.get(process.key) ?? {};
  const document = subject && store.find(subject.collection, String(context[subject.key] ?? ''));
  return named.length ? named : idsIn(document?.content.formData.custId);
}

/** Whether a case is about these customers, and about no other one of the same manager. */
function isAbout(store: Store, process: Process, customers: readonly string[], manager: string): boolean {
  const concerned = customersOf(store, process);
  const isLeft = (id: string) => !looksAfter({ id: manager }, store.find(COMPANIES, id));
  return (
    concerned.some((id) => customers.includes(id)) && concerned.every((id) => customers.includes(id) || isLeft(id))
  );
}

/**
 * Offers the work of those who can't do it any more to others. Where there is nobody, it waits until somebody gets the role.
 */
export function passOnLeft(store: Store): void {
  // Of thousands of steps most wait for the same people.
  const isAble = memoize(
    (process: Process, act: number, id: string) => canDo(store, process, act, id),
    ({ key }, act, id) => `${key} ${act} ${id}`,
  );
  store.together(() => {
    for (const item of workItems.all(store)) {
      const process = isOpen(item) && item.kind === 'step' ? processes.find(store, item.processId) : undefined;
      if (!process || !isOpen(process)) continue;
      // Nobody gives more to somebody else than the own right, and that only for as long.
      const able = item.takers.filter(
        ({ id, standsFor }) =>
          isAble(process, item.act, id) || (standsFor && isActive(store, id) && isAble(process, item.act, standsFor)),
      );
      if (item.holderId ? able.some(({ id }) => id === item.holderId) : able.length === item.takers.length) continue;
      const next = able.length ? able : othersFor(store, process, item, (id) => isAble(process, item.act, id));
      if (next.length) offer(store, item, next);
    }
  });
}

/** For whom somebody stood in does the step himself, as long as he can; else it goes to those who get it in his place. */
function othersFor(store: Store, process: Process, item: WorkItem, isAble: (userId: string) => boolean): Taker[] {
  const station = stationOf(process.key, item.act);
  const others = item.takers.flatMap(({ id, standsFor = id }) =>
    isAble(standsFor)
      ? { id: standsFor }
      : inPlaceOf(store, process, item, standsFor)
          .filter((one) => mayStandIn(one, process, station))
          .map((one) => ({ id: one, standsFor })),
  );
  return uniqBy(others, 'id');
}

/** Who goes on with a finished step that comes back: whoever did it or has it by now, or else whoever can do it. */
export function heirsOf(store: Store, process: Process, item: WorkItem): string[] {
  const { id = '', standsFor = id } = item.takers.find((one) => one.id === item.holderId) ?? { id: item.holderId };
  const heir = heirOf(store, stationOf(process.key, item.act), process, standsFor);
  if (canDo(store, process, item.act, heir)) return [heir];
  return standsFor !== id && canDo(store, process, item.act, id) ? [id] : inPlaceOf(store, process, item, heir);
}

/** Who gets it now in the place of somebody who can't do it. */
function inPlaceOf(store: Store, process: Process, { act, group }: WorkItem, userId: string): string[] {
  const station = stationOf(process.key, act);
  const context = { ...contextOf(store, process), custId: customersOf(store, process) };
  // Nobody has two votes in a committee.
  const others = station.together ? itemsOf(store, process.id).filter((one) => one.group === group) : [];
  const busy = [userId, ...others.flatMap(({ takers }) => takers.map(({ id }) => id))];
  return candidatesOf(store, station, context, process).filter((id) => !busy.includes(id) && isColleague(store, id));
}
