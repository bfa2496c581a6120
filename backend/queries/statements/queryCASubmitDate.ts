import { taskguideConstants } from '@/workflow/constants';
import type { StoredQuery } from '../../contract';
import { stationId } from '../../workflow/definitions';
import { actingIn } from '../../workflow/people';
import { itemsOf, processes } from '../../workflow/records';
import { isSeen } from '../../workflow/sight';

/** When a station of a process was last submitted; the values are the id of the station and that of the process. */
export const query: StoredQuery = ({ 0: actDefId, 1: processId }, call) => {
  const acting = actingIn(call);
  const process = processes.find(acting.store, String(processId ?? ''));
  if (!process || !isSeen(acting, process)) return [];
  const submitted = itemsOf(acting.store, process.id).findLast(
    ({ act, state }) => stationId(process.key, act) === actDefId && state === taskguideConstants.STATE_COMPLETED,
  );
  return submitted ? [{ dateOfRequest: submitted.endedAt }] : [];
};
