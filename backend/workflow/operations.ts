/** Which calls the client sends for an operation of a station. */
import { operationPageKeys } from '@/workflow/constants';
import { type EngineCall, enginePaths } from '@/workflow/paths';
import type { OperationOfStation } from './definition';

/** The calls that the workflow's own pages send. */
const OF_PAGES: Record<string, readonly EngineCall[]> = {
  [operationPageKeys.sendBack]: ['selectBackOper', 'selectJumpOperSpecial', 'back', 'backSpecial'],
  [operationPageKeys.askOpinion]: ['saveOpinionList', 'submitOpinionSend'],
};
const SUBMITS: readonly EngineCall[] = [
  'submit',
  'submitBranch',
  'selectNextParticipants',
  'selectParallelNextParticipants',
];

/** Pages of the areas gather something and submit then. */
export function callsOf({ url }: OperationOfStation): readonly EngineCall[] {
  const effect = url as EngineCall;
  return OF_PAGES[url] ?? (effect in enginePaths && !SUBMITS.includes(effect) ? [effect] : SUBMITS);
}
