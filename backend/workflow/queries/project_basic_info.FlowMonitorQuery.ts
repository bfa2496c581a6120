import type { StoredQuery } from '@backend/server/contract';
import { listProcess } from '../describe';
import { subjectOf } from '../engine';
import { actingIn } from '../people';
import { isOpen, processes } from '../records';

/** The projects with the station at which the newest of their processes stands, or how it ended. */
export const query: StoredQuery = (_, call) => {
  const acting = actingIn(call);
  const { store } = acting;
  const all = processes.all(store);
  return call.store.all('project_basic_info').map(({ id, uniqueId, status, content }) => {
    const { projectName, custName, amount } = content.formData;
    const newest = all.findLast((process) => subjectOf(store, process).projectUniqueId === uniqueId);
    const { activityName, stateName } = newest ? listProcess(acting, newest).parameters : {};
    // Older projects have only left their approval.
    const ended = stateName ?? (status === 'RELEASE' ? '已完成' : '');
    return { id, uniqueId, projectName, custName, amount, stage: newest && isOpen(newest) ? activityName : ended };
  });
};
