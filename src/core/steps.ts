/**
 * Several writes that belong together, though the server has no transaction for them. What speaks against one of them is
 * found before the first; when one fails half way, the user reads what is done and what isn't, and goes on from there.
 */

import { uniq } from 'lodash-es';
import type { Manner } from './documents';
import { ask } from './notices';
import { isInDoubt, RequestFailure, reasonOf } from './request';
import { nameSeparator, trStr } from './utilsI18n';

export interface Step {
  /** What the user calls it, such as "账户". */
  name: string;
  /** Resolves with what speaks against the step. */
  check?: () => Promise<string | undefined>;
  /**
   * One write, which hands `how` on to the server's call. Repeated as it is: what it moves or counts up is computed before
   * the first step.
   */
  write: (how: Manner) => Promise<unknown>;
}

/** Resolves when all is done. Otherwise it rejects; the user was told if anything was written. */
export async function writeInSteps(steps: readonly Step[]): Promise<void> {
  for (const { check } of steps) {
    const objection = await check?.();
    if (objection) throw new RequestFailure('refused', { said: objection });
  }
  let done = 0;
  for (const step of steps) {
    while (!(await isWritten(step, steps, done)));
    done += 1;
  }
}

async function isWritten(step: Step, steps: readonly Step[], done: number): Promise<boolean> {
  try {
    await step.write({ once: step });
    return true;
  } catch (error) {
    if (!done && !isInDoubt(step)) throw error;
    const said = stateOf(steps, done, error);
    const goesOn = await ask({
      title: trStr('操作只完成了一部分', 'Only a part of this is done'),
      content: said,
      okText: trStr('继续完成', 'Finish it'),
      cancelText: trStr('暂不处理', 'Leave it'),
    });
    if (!goesOn) throw new RequestFailure('refused', { said, told: true });
    return false;
  }
}

function stateOf(steps: readonly Step[], done: number, error: unknown): string {
  const names = (some: readonly Step[]) => uniq(some.map(({ name }) => name)).join(nameSeparator());
  const why = reasonOf(error);
  const left = trStr(`未完成：${names(steps.slice(done))}（${why}）`, `Not done: ${names(steps.slice(done))} (${why})`);
  return done
    ? trStr(`已完成：${names(steps.slice(0, done))}。${left}`, `Done: ${names(steps.slice(0, done))}. ${left}`)
    : left;
}
