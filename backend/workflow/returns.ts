/** Ways back: to somebody who had the work before, and to oneself as long as nobody has gone on with it. */
import { timeText } from '@backend/store/store';
import { taskguideConstants as words } from '@/workflow/constants';
import { stationId, stationOf } from './definitions';
import { closeOthers, decidedAt, enter, filledIn, finish, type Moved, processOf, told } from './engine';
import { EngineFailure, tooLate } from './failure';
import { heirsOf } from './handovers';
import { type Acting, canDo, heirOf } from './people';
import { isOpen, itemsOf, type Process, type WorkItem, workItems } from './records';

/** The finished work to which this item can go back: of each person at each station the last. */
export function returnTargets(acting: Acting, item: WorkItem): WorkItem[] {
  const { store } = acting;
  const process = processOf(acting, item);
  const targets = new Map<string, WorkItem>();
  for (const one of itemsOf(store, item.processId)) {
    if (one.kind !== 'step' || one.state !== words.STATE_COMPLETED) continue;
    const heirs = heirsOf(store, process, one);
    const isOwn = one.act === item.act && [one.holderId, ...heirs].includes(item.holderId);
    if (!heirs.length || isOwn) continue;
    // Of several, whoever opens it first has it.
    const holderId = heirs.length === 1 ? heirs[0] : undefined;
    targets.set(`${one.act} ${heirs}`, { ...one, holderId, takers: heirs.map((id) => ({ id })) });
  }
  return [...targets.values()];
}

/** To whom the target can send the work straight on: everybody who had it after them, and who has it now. */
export function jumpTargets(acting: Acting, item: WorkItem, target: WorkItem): WorkItem[] {
  const all = returnTargets(acting, item);
  const order = itemsOf(acting.store, item.processId).map(({ id }) => id);
  return [...all.filter(({ id }) => order.indexOf(id) > order.indexOf(target.id)), item];
}

interface Returning {
  to: string;
  advice: string;
  /** Where the target's next submit goes: user and station. */
  then?: { userId: string; actDefId: string };
}

export function sendBack(acting: Acting, item: WorkItem, { to, advice, then }: Returning): Moved {
  const { store } = acting;
  const process = processOf(acting, item);
  const target = returnTargets(acting, item).find(({ id }) => id === to);
  if (!target) throw new EngineFailure('所选的退档人员不在可选范围内');
  const next = then && jumpTargets(acting, item, target).find((one) => isThe(process, one, then));
  if (then && !next) throw new EngineFailure('所选的提交人员不在可选范围内');
  return store.together(() => {
    const station = stationOf(process.key, target.act);
    const candidates = target.takers.map(({ id }) => id);
    const decided = next && decidedAt(store, process, next.act);
    const goesTo = next && { act: next.act, userIds: returnedTo(store, process, next), decided };
    const sentBack = { to: String(candidates[0]), advice };
    const returned = finish(acting, item, { state: words.STATE_BACK, operation: 'backSpecial', sentBack });
    closeOthers(acting, process, returned.id);
    const done = filledIn(station, target);
    const entry = { after: item.group, candidates, isReturned: true, done, goesTo };
    const again = enter(acting, process, station, entry);
    return { item: returned, steps: told(store, process, again, '任务已被退至') };
  });
}

const isThe = ({ key }: Process, { act, holderId }: WorkItem, { userId, actDefId }: NonNullable<Returning['then']>) =>
  holderId === userId && stationId(key, act) === actDefId;

/**
 * To whoever had it, or is away while somebody stands in; not to who has left, or lost the role. With a member of a committee,
 * those come back who haven't had their say yet.
 */
const returnedTo = (store: Acting['store'], process: Process, item: WorkItem): string[] => {
  const others = itemsOf(store, item.processId).filter(
    ({ id, group, act }) => group === item.group && act === item.act && id !== item.id,
  );
  const own = item.takers.filter(({ id }) => id === item.holderId);
  return [...own, ...others.filter(isOpen).flatMap(({ takers }) => takers)].map(({ id, standsFor }) =>
    standsFor && canDo(store, process, item.act, standsFor) ? standsFor : id,
  );
};

/** What the user sent on last in this process, as long as nobody has opened what followed. */
export function recallable({ store, user }: Acting, process: Process): WorkItem | undefined {
  if (!isOpen(process)) return undefined;
  const items = itemsOf(store, process.id).filter(({ kind }) => kind === 'step');
  const last = items.findLast(({ holderId, state }) => holderId === user.id && state !== words.STATE_HIDDEN);
  if (last?.state !== words.STATE_COMPLETED) return undefined;
  const isHandedOver = process.heirs?.[user.id] !== undefined;
  if (isHandedOver && heirOf(store, stationOf(process.key, last.act), process, user.id) !== user.id) return undefined;
  return followers(items, last).every(({ state }) => state === words.STATE_NOTSTARTED) ? last : undefined;
}

const followers = (items: readonly WorkItem[], { group }: WorkItem) =>
  items.filter(({ after, state }) => after === group && state !== words.STATE_HIDDEN);

export function recall(acting: Acting, process: Process): Moved {
  const { store, now } = acting;
  const item = recallable(acting, process);
  if (!item) throw tooLate('下一岗位已接收该任务，不能追回');
  return store.together(() => {
    for (const follower of followers(itemsOf(store, process.id), item)) {
      if (isOpen(follower)) workItems.put(store, { ...follower, state: words.STATE_HIDDEN, endedAt: timeText(now) });
    }
    const state = item.isReturned ? words.STATE_BACKRUNNING : words.STATE_RUNNING;
    const again = workItems.put(store, { ...item, state, endedAt: undefined, operation: undefined });
    return { item: again, steps: told(store, process, [again], '') };
  });
}
