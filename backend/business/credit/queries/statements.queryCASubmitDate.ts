import type { StoredQuery } from '@backend/server/contract';
import { stationId } from '@backend/workflow/definitions';
import { actingIn } from '@backend/workflow/people';
import { itemsOf } from '@backend/workflow/records';
import { findSeen } from '@backend/workflow/sight';
import { taskguideConstants } from '@/workflow/constants';

/** When a station of a process was last submitted; the values are the id of the station and that of the process. */
export const query: StoredQuery = ({ 0: actDefId, 1: processId }, call) => {
  const acting = actingIn(call);
  const process = findSeen(acting, processId);
  if (!process) return [];
  const submitted = itemsOf(acting.store, process.id).findLast(
    ({ act, state }) => stationId(process.key, act) === actDefId && state === taskguideConstants.STATE_COMPLETED,
  );
  return submitted ? [{ dateOfRequest: submitted.endedAt }] : [];
};
