/** Projects with the station at which the newest of their processes stands, or how it ended. */
import type { Call } from '@backend/server/contract';
import { whenRead } from '@backend/store/finding';
import { listProcess } from './describe';
import { subjectOf } from './engine';
import { actingIn } from './people';
import { isOpen, processes } from './records';

const COLLECTIONS = ['project_basic_info', 'projectFacting_basic_info'] as const;

export function projectsIn(call: Call) {
  const acting = actingIn(call);
  const { store } = acting;
  // Later entries replace earlier ones under the same key, so each project keeps the last of its
  // processes in the order that the store lists them.
  const newest = new Map(processes.all(store).map((process) => [subjectOf(store, process).projectUniqueId, process]));
  const projects = COLLECTIONS.flatMap((collection) => call.store.all(collection));
  return projects.map(({ id, uniqueId, status, content }) => {
    const { projectName, custId, custName, amount } = content.formData;
    const process = newest.get(uniqueId);
    // Older projects have only left their approval.
    const isOver = process ? !isOpen(process) : status === 'RELEASE';
    return whenRead({ id, uniqueId, projectName, custId, custName, amount, isOver }, ['stage'], () => {
      const { activityName, stateName } = process ? listProcess(acting, process).parameters : {};
      // A project without a process has neither name: it shows the fixed text if its status is
      // RELEASE, otherwise an empty stage. With a process, an open one shows its activity and an
      // ended one its state.
      return { stage: isOver ? (stateName ?? '已完成') : (activityName ?? '') };
    });
  });
}
