import type { StoredQuery } from '@backend/server/contract';
import { whenRead } from '@backend/store/finding';
import { listProcess } from '../describe';
import { subjectOf } from '../engine';
import { actingIn } from '../people';
import { isOpen, processes } from '../records';

/** The projects with the station at which the newest of their processes stands, or how it ended. */
export const query: StoredQuery = (_, call) => {
  const acting = actingIn(call);
  const { store } = acting;
  const newest = new Map(processes.all(store).map((process) => [subjectOf(store, process).projectUniqueId, process]));
  return call.store.all('project_basic_info').map(({ id, uniqueId, status, content }) => {
    const { projectName, custName, amount } = content.formData;
    return whenRead({ id, uniqueId, projectName, custName, amount }, ['stage'], () => {
      const process = newest.get(uniqueId);
      const { activityName, stateName } = process ? listProcess(acting, process).parameters : {};
      // Older projects have only left their approval.
      const ended = stateName ?? (status === 'RELEASE' ? '已完成' : '');
      return { stage: process && isOpen(process) ? activityName : ended };
    });
  });
};
