/*
 * Reads the process ids kept in the meeting and works out stage and amount afresh at each call.
 */
import type { StoredQuery } from '@backend/server/contract';
import { actingIn } from '@backend/workflow/people';
import { findSeen } from '@backend/workflow/sight';
import type { Meeting } from '@/business/projects/reviews/records';
import { amountOf, reviewOf } from '../reviews';

/** The projects of a meeting, each with how far its review has come. */
export const query: StoredQuery = ({ meetingId }, call) => {
  const acting = actingIn(call);
  // An unknown meeting counts as one without projects and gives an empty list.
  const { willProjects = [] } = (call.store.find('meeting_manngement_info', String(meetingId))?.content.formData ??
    {}) as Meeting;
  return willProjects.flatMap(({ procId }) => {
    const process = findSeen(acting, procId);
    // Processes that findSeen doesn't give this user are left out.
    return process ? { ...reviewOf(acting, process), amount: amountOf(acting.store, process) } : [];
  });
};
