/** Who may look at which process: the staff at all, business partners at those in which they have a part. */
import type { Store } from '@backend/server/contract';
import { maxBy } from 'lodash-es';
import type { Pages } from './definition';
import { definitions, stationOf } from './definitions';
import { EngineFailure } from './failure';
import type { Acting } from './people';
import { isFor, isOpen, itemsOf, type Process, processes, type WorkItem, workItems } from './records';

type Sees = Pick<Acting, 'store' | 'user'>;

export const hasItem = ({ id }: Acting['user'], { takers, holderId }: WorkItem): boolean =>
  holderId === id || takers.some((one) => one.id === id);

export const hasPart = ({ store, user }: Sees, { id, creatorId, heirs = {} }: Process): boolean =>
  [creatorId, ...Object.values(heirs)].includes(user.id) || itemsOf(store, id).some((item) => hasItem(user, item));

/** Copies and questions are there to be read. */
const stepsOf = (store: Store, processId: string) => itemsOf(store, processId).filter(({ kind }) => kind === 'step');

/** The pages of the steps that are at this user. */
export function pagesAt({ store, user }: Sees, processId: string): string[] {
  const { key = '' } = processes.find(store, processId) ?? {};
  const steps = stepsOf(store, processId).filter((item) => isOpen(item) && isFor(item, user.id));
  return steps.flatMap(({ act }) => stationOf(key, act).units.map(({ page }) => page));
}

/** Whether a step of the process is at this user; where `pages` are named, one at which such a page is filled in. */
export function worksOn(sees: Sees, processId: string, pages?: Pages | readonly string[]): boolean {
  const wanted = pages && new Set(Array.isArray(pages) ? pages : Object.keys(pages));
  return pagesAt(sees, processId).some((page) => wanted?.has(page) ?? true);
}

/** Whether the user may change these keys of the process context: some belong to the page on which they are decided. */
export function mayTell(sees: Sees, processId: string, keys: readonly string[]): boolean {
  // Who has begun it is the engine's to say.
  if (keys.some((key) => key.startsWith('creator.'))) return false;
  const { keeps = {} } = definitions.get(processes.find(sees.store, processId)?.key ?? '') ?? {};
  return Object.entries(keeps).every(
    ([key, page]) => !keys.includes(key) || (page !== null && pagesAt(sees, processId).includes(page)),
  );
}

/** The latest step of the process, if this user has ended it: what follows its operation is written then. */
function sentOn({ store, user }: Sees, processId: string): WorkItem | undefined {
  const last = maxBy(stepsOf(store, processId).toReversed(), ({ endedAt = '' }) => endedAt);
  return last?.endedAt && isFor(last, user.id) ? last : undefined;
}

export const hasSentOn = (sees: Sees, processId: string): boolean => Boolean(sentOn(sees, processId));

/** The keys of the process context that this user may still write after the operation. */
export function followingKeys(sees: Sees, processId: string): readonly string[] {
  const { key = '' } = processes.find(sees.store, processId) ?? {};
  const item = sentOn(sees, processId);
  return item ? stationOf(key, item.act).units.flatMap(({ follows = [] }) => follows) : [];
}

/** Whoever works on a process, or has just sent it on, writes what follows from that. */
export const mayFollow = (sees: Sees, processId: string): boolean =>
  worksOn(sees, processId) || hasSentOn(sees, processId);

/** What was said at a step. Business partners see which steps there were, but of the opinions only their own. */
export const hearsOpinion = ({ user }: Acting, item: WorkItem): boolean => !user.isPartner || hasItem(user, item);

export const isSeen = (acting: Acting, process: Process): boolean => !acting.user.isPartner || hasPart(acting, process);

export function findSeen(acting: Acting, id: unknown): Process | undefined {
  const process = processes.find(acting.store, String(id));
  return process && isSeen(acting, process) ? process : undefined;
}

export function seenProcess(acting: Acting, id: string): Process {
  const process = findSeen(acting, id);
  if (!process) throw new EngineFailure('没有找到该流程');
  return process;
}

export function seenItem(acting: Acting, id: string): WorkItem {
  const item = workItems.find(acting.store, id);
  if (!item) throw new EngineFailure('没有找到该任务');
  seenProcess(acting, item.processId);
  return item;
}
