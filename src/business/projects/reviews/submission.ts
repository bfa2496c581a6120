/**
 * Takes processes to a meeting that names them: each needs its committee, and goes on by the operation "提交" of the step at
 * which it waits.
 */
import { reasonOf } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { ContextId, WorkItem } from '@/workflow/records';
import { callEngine, isDone, tellReason } from '@/workflow/service';
import type { WaitingProcess } from './records';

const SUBMIT = '提交';

const open = async (taskGuideContextId: ContextId): Promise<WorkItem | undefined> =>
  (await callEngine('initWorkSpace', { taskGuideContextId })).data ?? undefined;

export interface Refused {
  process: WaitingProcess;
  reason: string;
}

/** One meeting on its way. What has gone through is never submitted again, however often the rest is tried. */
export class Submission {
  readonly #through = new Map<string, WaitingProcess>();
  /** Of operations whose answer was lost, the same press brings it. */
  readonly #pressed = new Map<string, ContextId>();

  get through(): WaitingProcess[] {
    return [...this.#through.values()];
  }

  /** What has gone through, and what else is to. */
  with(chosen: readonly WaitingProcess[]): WaitingProcess[] {
    return [...this.through, ...this.#waiting(chosen)];
  }

  #waiting(chosen: readonly WaitingProcess[]): WaitingProcess[] {
    return chosen.filter(({ procId }) => !this.#through.has(procId));
  }

  /** Those of the chosen processes for which nobody has named a committee yet. */
  async withoutCommittee(chosen: readonly WaitingProcess[]): Promise<WaitingProcess[]> {
    const missing: WaitingProcess[] = [];
    for (const one of this.#waiting(chosen)) {
      if (this.#pressed.has(one.procId)) continue;
      if (!(await open(one.contextId))?.processInstanceEntity.attributes.judges) missing.push(one);
    }
    return missing;
  }

  /** One after another; a refusal doesn't hold up the others. */
  async submit(chosen: readonly WaitingProcess[]): Promise<Refused[]> {
    const refused: Refused[] = [];
    for (const process of this.#waiting(chosen)) {
      const reason = await this.#submitOne(process).catch(reasonOf);
      if (reason === undefined) this.#through.set(process.procId, process);
      else refused.push({ process, reason });
    }
    return refused;
  }

  /** Says why not. */
  async #submitOne({ procId, contextId }: WaitingProcess): Promise<string | undefined> {
    const known = this.#pressed.get(procId);
    const operation = known ?? (await open(contextId))?.operationEntitys.find(({ name }) => name === SUBMIT)?.contextId;
    if (!operation) return trStr('流程当前没有“提交”操作', 'This process can’t be submitted now');
    this.#pressed.set(procId, operation);
    const request = { taskGuideContextId: operation, context: {}, param: { operationName: SUBMIT, userId: '' } };
    const send = () => callEngine('submit', request, { once: `submit ${operation}` });
    // The second time brings the answer that was lost: a meeting must not miss what has gone through.
    const reply = await send().catch(send);
    this.#pressed.delete(procId);
    return isDone(reply) ? undefined : tellReason(reply);
  }
}
