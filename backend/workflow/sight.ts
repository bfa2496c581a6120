/** Who may look at which process: the staff at all, business partners at those in which they have a part. */
import { EngineFailure } from './failure';
import type { Acting } from './people';
import { itemsOf, type Process, processes, type WorkItem, workItems } from './records';

export function hasPart({ store, user }: Pick<Acting, 'store' | 'user'>, { id, creatorId }: Process): boolean {
  const isOwn = ({ takers, holderId }: WorkItem) => holderId === user.id || takers.some((one) => one.id === user.id);
  return creatorId === user.id || itemsOf(store, id).some(isOwn);
}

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
