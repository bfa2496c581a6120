/*
 * Looks the process up through the user's sight and flattens the parameters of each step into its
 * row.
 */
import type { StoredQuery } from '../../contract';
import { progressOf } from '../../workflow/lists';
import { actingIn } from '../../workflow/people';
import { findSeen } from '../../workflow/sight';

/** The steps of a process, the first one first. */
export const query: StoredQuery = ({ 'props.process.uniqueId': processId }, call) => {
  const acting = actingIn(call);
  const process = findSeen(acting, processId);
  if (!process) return [];
  // The row is spread last, so its own fields win over parameters of the same name.
  return progressOf(acting, process).map(({ parameters, processInstanceEntity: _, ...row }) => ({
    ...parameters,
    ...row,
  }));
};
