/*
 * Turns the progress of one process into flat rows, in which a row's own fields win over
 * parameters of the same name. A process that findSeen doesn't yield gives an empty list.
 */
import type { StoredQuery } from '@backend/server/contract';
import { progressOf } from '../lists';
import { actingIn } from '../people';
import { findSeen } from '../sight';

/** The steps of a process, the first one first. */
export const query: StoredQuery = ({ 'props.process.uniqueId': processId }, call) => {
  const acting = actingIn(call);
  const process = findSeen(acting, processId);
  if (!process) return [];
  return progressOf(acting, process).map(({ parameters, processInstanceEntity: _, ...row }) => ({
    ...parameters,
    ...row,
  }));
};
