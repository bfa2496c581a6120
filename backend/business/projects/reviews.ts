/**
 * Reviews by the committee have three stations. At the first the process waits for a meeting, and whoever calls that names
 * the committee; at the second the committee gives its opinions, everybody at the same time; at the third they are summed
 * up, and it is decided. A station is known by its page.
 */
import type { Store } from '@backend/server/contract';
import { itemContext } from '@backend/workflow/contexts';
import type { Station } from '@backend/workflow/definition';
import { stationOf } from '@backend/workflow/definitions';
import { definitionOf, subjectOf } from '@backend/workflow/engine';
import { type Acting, nameOf } from '@backend/workflow/people';
import { isFor, isOpen, itemsOf, opinions, type Process, type WorkItem } from '@backend/workflow/records';
import { last } from 'lodash-es';
import type { ReviewedProject } from '@/business/projects/reviews/records';
import { taskguideConstants } from '@/workflow/constants';

const hasPage =
  (wanted: string) =>
  ({ units }: Station): boolean =>
    units.some(({ page }) => page === wanted);
const waitsForMeeting = hasPage('projects/Committee');
const sumsUp = ({ units }: Station): boolean => units.some(({ id }) => id === 'summary');
const hearsCommittee = ({ usersFrom }: Station): boolean => usersFrom === 'judges';

/** What the project is about in money. */
export function amountOf(store: Store, process: Process): number | undefined {
  const { subject } = definitionOf(process);
  const id = subject && subjectOf(store, process)[subject.key];
  const amount = subject && store.find(subject.collection, String(id))?.content.formData.amount;
  return typeof amount === 'number' ? amount : undefined;
}

export const isWaiting = (process: Process, item: WorkItem): boolean =>
  item.kind === 'step' && isOpen(item) && waitsForMeeting(stationOf(process.key, item.act));

/** Whether somebody has taken it to a meeting. Not everything asks each member of the committee for an opinion then. */
export const wentToMeeting = (store: Store, process: Process): boolean =>
  itemsOf(store, process.id).some(
    ({ kind, act, state }) =>
      kind === 'step' && state === taskguideConstants.STATE_COMPLETED && waitsForMeeting(stationOf(process.key, act)),
  );

/** Of each member the newest step: after a return they are asked once more. */
export function committeeSteps(store: Store, process: Process): WorkItem[] {
  const steps = itemsOf(store, process.id).filter(
    ({ kind, act }) => kind === 'step' && hearsCommittee(stationOf(process.key, act)),
  );
  const newest = new Map(steps.map((item) => [item.holderId ?? item.takers[0]?.id, item]));
  return [...newest.values()].filter((item) => isOpen(item) || opinions.find(store, item.id)?.agree);
}

/** How far the review of a process has come, and where the user goes on with it. */
export function reviewOf({ store, user }: Acting, process: Process): Omit<ReviewedProject, 'amount'> {
  const { projectName = '', custName = '' } = subjectOf(store, process) as Record<string, string | undefined>;
  const steps = itemsOf(store, process.id).filter(({ kind }) => kind === 'step');
  const open = steps.filter(isOpen);
  const own = open.find((item) => isFor(item, user.id));
  const shown = own ?? open[0] ?? (last(steps) as WorkItem);
  const missing = committeeSteps(store, process).filter(isOpen);
  return {
    procId: process.id,
    projectName,
    custName,
    contextId: itemContext(shown, Boolean(own)),
    isOwnTask: Boolean(own),
    missing: missing.map(({ holderId, takers }) => nameOf(store, holderId ?? takers[0]?.id)),
    stage: isOpen(process) ? stageOf(process, open) : process.state.includes('completed') ? 'approved' : 'refused',
  };
}

function stageOf(process: Process, open: readonly WorkItem[]): ReviewedProject['stage'] {
  if (open.some((item) => isWaiting(process, item))) return 'waiting';
  const acts = open.map(({ act }) => stationOf(process.key, act));
  if (acts.some(hearsCommittee)) return 'opinions';
  return acts.some(sumsUp) ? 'summary' : 'returned';
}
