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
