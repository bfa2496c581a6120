/**
 * Context ids: by them the client names the objects of the engine. "WR17" is work item 17 as somebody works on it,
 * "WH17" the same item as it is only looked at, "AR17.unit.limitInfo" one of its units.
 */
import { taskguideConstants as words } from '@/workflow/constants';
import type { Process, WorkItem } from './records';

export type Part = 'unit' | 'operation';

export interface Context {
  kind: string;
  isRunning: boolean;
  /** Of the process or of the work item. */
  id: string;
  part?: Part;
  partId?: string;
}

const stateLetter = (isRunning: boolean) =>
  isRunning ? words.CONTEXT_STATE_RUNNING : words.CONTEXT_STATE_HISTORY_QUERY;

export const processContext = ({ id, state }: Process): string =>
  words.TYPE_PROCESS + stateLetter(state.startsWith('open.')) + id;

export const itemContext = ({ id }: WorkItem, isRunning: boolean): string =>
  words.TYPE_WORKITEM + stateLetter(isRunning) + id;

export const partContext = ({ id }: WorkItem, isRunning: boolean, part: Part, partId: string): string =>
  `${words.TYPE_APPLICATION}${stateLetter(isRunning)}${id}.${part}.${partId}`;

export function readContext(contextId: string): Context | undefined {
  const [, kind, state, id, part, partId] = /^([PWA])([RH])([^.]+)(?:\.(unit|operation)\.(.+))?$/.exec(contextId) ?? [];
  if (!kind || !id) return undefined;
  return { kind, isRunning: state === words.CONTEXT_STATE_RUNNING, id, part: part as Part | undefined, partId };
}
