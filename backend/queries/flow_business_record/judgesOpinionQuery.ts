/*
 * Looks the process up through the user's sight, then makes a flat row of each opinion, with the
 * names taken out of its parameters.
 */
import type { StoredQuery } from '../../contract';
import { opinionsOf } from '../../workflow/opinions';
import { actingIn } from '../../workflow/people';
import { findSeen } from '../../workflow/sight';

/** What was said in a process, a row for each opinion. */
export const query: StoredQuery = ({ 'props.taskGuideData.processInstId': processId }, call) => {
  const acting = actingIn(call);
  const process = findSeen(acting, processId);
  // A process that `findSeen` doesn't return gives an empty list, not an error.
  if (!process) return [];
  return opinionsOf(acting, process).map(({ id, procInstId, workItem, agree, opinion, workDate, parameters }) => ({
    id,
    procInstId,
    sysId: workItem,
    operName: parameters.operUserName,
    stationName: parameters.activityName,
    agree,
    agreeName: parameters.agreeName,
    opinion,
    workDate,
  }));
};
