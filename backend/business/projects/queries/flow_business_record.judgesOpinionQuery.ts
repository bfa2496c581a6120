import type { StoredQuery } from '@backend/server/contract';
import { opinionsOf } from '@backend/workflow/opinions';
import { actingIn, nameOf } from '@backend/workflow/people';
import { isFor } from '@backend/workflow/records';
import { findSeen } from '@backend/workflow/sight';
import { committeeSteps } from '../reviews';

/** What the committee has said in a process, a row for each member. Who is one finds the own row from the start. */
export const query: StoredQuery = ({ 'props.taskGuideData.processInstId': processId }, call) => {
  const acting = actingIn(call);
  const process = findSeen(acting, processId);
  if (!process) return [];
  const given = opinionsOf(acting, process);
  return committeeSteps(acting.store, process).flatMap((step) => {
    const { agree, opinion, workDate, parameters } = given.find(({ id }) => id === step.id) ?? {};
    if (!agree && !isFor(step, acting.user.id)) return [];
    return {
      id: step.id,
      procInstId: process.id,
      sysId: step.id,
      operName: nameOf(acting.store, step.holderId ?? step.takers[0]?.id),
      stationName: parameters?.activityName,
      agree,
      agreeName: parameters?.agreeName,
      opinion,
      workDate: agree && workDate,
    };
  });
};
