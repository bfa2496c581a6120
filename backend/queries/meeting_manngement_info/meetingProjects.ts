/*
 * Goes from a meeting to its projects and from each `procId` to the process, whose review and
 * amount make up the row.
 */
import type { Meeting } from '@/business/projects/reviews/records';
import type { StoredQuery } from '../../contract';
import { actingIn } from '../../workflow/people';
import { amountOf, reviewOf } from '../../workflow/reviews';
import { findSeen } from '../../workflow/sight';

/** The projects of a meeting, each with how far its review has come. */
export const query: StoredQuery = ({ meetingId }, call) => {
  const acting = actingIn(call);
  // A meeting that isn't found counts as one without projects.
  const { willProjects = [] } = (call.store.find('meeting_manngement_info', String(meetingId))?.content.formData ??
    {}) as Meeting;
  return willProjects.flatMap(({ procId }) => {
    // A project whose process isn't found for this user is left out.
    const process = findSeen(acting, procId);
    return process ? { ...reviewOf(acting, process), amount: amountOf(acting.store, process) } : [];
  });
};
