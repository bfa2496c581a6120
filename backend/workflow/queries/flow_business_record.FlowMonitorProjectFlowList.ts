import type { Store, StoredQuery } from '@backend/server/contract';
import { listProcess } from '../describe';
import { subjectOf } from '../engine';
import { actingIn } from '../people';
import { type Process, processes } from '../records';
import { isSeen } from '../sight';

/** The processes of a project, the newest first. */
export const query: StoredQuery = ({ 'props.query.uniqueId': projectId }, call) => {
  const acting = actingIn(call);
  return processes
    .all(acting.store)
    .filter((process) => isOf(projectId, acting.store, process) && isSeen(acting, process))
    .reverse()
    .map((process) => {
      const { id: number, name, createdTimeStr, parameters } = listProcess(acting, process);
      return { ...parameters, id: process.id, uniqueId: process.id, number, flowName: name, createdTimeStr };
    });
};

/** Requests for payment name themselves there once they are saved; the process began with the project. */
const isOf = (projectId: unknown, store: Store, process: Process): boolean =>
  [process.attributes.projectUniqueId, subjectOf(store, process).projectUniqueId].includes(projectId);
