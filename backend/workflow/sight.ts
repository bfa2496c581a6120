/** Who may look at which process: the staff at all, business partners at those in which they have a part. */
import { maxBy } from 'lodash-es';
import { EngineFailure } from './failure';
import type { Acting } from './people';
import { isOpen, itemsOf, type Process, processes, type WorkItem, workItems } from './records';

export const hasItem = ({ id }: Acting['user'], { takers, holderId }: WorkItem): boolean =>
  holderId === id || takers.some((one) => one.id === id);

export const hasPart = ({ store, user }: Pick<Acting, 'store' | 'user'>, { id, creatorId }: Process): boolean =>
  creatorId === user.id || itemsOf(store, id).some((item) => hasItem(user, item));

/** Whether it is at this user. What follows an operation is written when that has ended the step already. */
export function worksOn({ store, user }: Pick<Acting, 'store' | 'user'>, processId: string): boolean {
  const items = itemsOf(store, processId);
  const last = maxBy(items.toReversed(), ({ endedAt = '' }) => endedAt);
  return items.some((item) => (isOpen(item) || item === last) && hasItem(user, item));
}

/** What was said at a step. Business partners see which steps there were, but of the opinions only their own. */
export const hearsOpinion = ({ user }: Acting, item: WorkItem): boolean => !user.isPartner || hasItem(user, item);

export const isSeen = (acting: Acting, process: Process): boolean => !acting.user.isPartner || hasPart(acting, process);

export function seenProcess(acting: Acting, id: string): Process {
  const process = processes.find(acting.store, id);
  if (!process || !isSeen(acting, process)) throw new EngineFailure('没有找到该流程');
  return process;
}

export function seenItem(acting: Acting, id: string): WorkItem {
  const item = workItems.find(acting.store, id);
  if (!item) throw new EngineFailure('没有找到该任务');
  seenProcess(acting, item.processId);
  return item;
}
