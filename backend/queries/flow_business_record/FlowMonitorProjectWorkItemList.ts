import type { StoredQuery } from '../../contract';
import { progressOf } from '../../workflow/lists';
import { actingIn } from '../../workflow/people';
import { processes } from '../../workflow/records';
import { isSeen } from '../../workflow/sight';

/** The steps of a process, the first one first. */
export const query: StoredQuery = ({ 'props.process.uniqueId': processId }, call) => {
  const acting = actingIn(call);
  const process = processes.find(acting.store, String(processId ?? ''));
  if (!process || !isSeen(acting, process)) return [];
  return progressOf(acting, process).map(({ parameters, processInstanceEntity: _, ...row }) => ({
    ...parameters,
    ...row,
  }));
};
