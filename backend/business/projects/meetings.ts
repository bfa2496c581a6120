/**
 * What a committee decides on waits for a meeting first. Its host names the committee and calls the meeting; with that it
 * goes on.
 */
import type { Store } from '@backend/server/contract';
import { save, withFields } from '@backend/store/versions';
import { readContext } from '@backend/workflow/contexts';
import {
  type Sent,
  type Station,
  sendBack,
  shown,
  submit,
  type UnitOfStation,
  unitOf,
} from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import type { WorkItem } from '@backend/workflow/records';
import type { WaitingProcess } from '@/business/projects/reviews/records';

type Step = Pick<WorkItem, 'id' | 'processId'>;

const MEETINGS = 'meeting_manngement_info';

export const committee = unitOf(['committee', ['评审会委员', 'Review committee'], 'projects/Committee']);

export const WAITS = ['等待上会', 'Waits for the meeting'] as const;

/** The station at which something waits, with what there is to read. */
export const waitingWith = (
  read: readonly UnitOfStation[],
): Pick<Station, 'units' | 'operations'> & Required<Pick<Station, 'onSent'>> => ({
  units: [{ ...committee, required: (_, { judges }) => !judges }, ...read.map(shown)],
  operations: [submit(), sendBack()],
  onSent: goToMeeting,
});

/** Whether a meeting takes up what waits at this step. After a return it needs another meeting. */
export const takesUp =
  (step: Step) =>
  ({ procId, contextId }: Partial<WaitingProcess>): boolean =>
    procId === step.processId && (!contextId || readContext(contextId)?.id === step.id);

const meetingsFor = (store: Store, step: Step) =>
  store.all(MEETINGS).filter(({ content }) => content.formData.willProjects?.some(takesUp(step)));

function goToMeeting({ store, user, isEarly }: Sent, step: Step): void {
  const meetings = meetingsFor(store, step);
  if (!meetings.length && !isEarly) {
    throw new EngineFailure([
      '还没有评审会议，请先选择上会流程',
      'No meeting takes this up yet: please call one first',
    ]);
  }
  // One that was called before and never took it further lets go of it: its host and day are not those of the review.
  for (const meeting of meetings.slice(0, -1)) {
    const willProjects = meeting.content.formData.willProjects?.filter((one) => !takesUp(step)(one));
    save(store, MEETINGS, withFields(meeting, { willProjects }), user.id);
  }
}
