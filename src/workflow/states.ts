import type { StateKind } from '@/components/StateMark';
import { taskguideConstants as words } from './constants';

const KINDS: readonly (readonly [state: string, kind: StateKind])[] = [
  [words.STATE_NOTSTARTED, 'waiting'],
  [words.STATE_SUSPENDED, 'waiting'],
  [words.STATE_COMPLETED, 'good'],
  [words.STATE_BACK, 'waiting'],
  ['closed.', 'over'],
];

/** How the state of a work item or a process looks. */
export const kindOfState = (state: string): StateKind =>
  KINDS.find(([start]) => state.startsWith(start))?.[1] ?? 'running';

const NAMES: Record<string, string> = {
  [words.STATE_NOTSTARTED]: '未接收',
  [words.STATE_RUNNING]: '处理中',
  [words.STATE_BACKRUNNING]: '处理中',
  [words.STATE_SUSPENDED]: '已挂起',
  [words.STATE_COMPLETED]: '已完成',
  [words.STATE_BACK]: '任务已退回',
  [words.STATE_TERMINATED]: '已终止',
  [words.STATE_ABORTED]: '已取消',
};

/** What a state is called; engines tell the name with some work items only. */
export const nameOfState = (state: string): string => NAMES[state] ?? state;
