import { taskguideConstants } from '@/workflow/constants';
import type { StoredQuery } from '../../contract';
import { stationId } from '../../workflow/definitions';
import { actingIn } from '../../workflow/people';
import { itemsOf } from '../../workflow/records';
import { findSeen } from '../../workflow/sight';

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
