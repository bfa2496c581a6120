import { engineTexts } from '@/workflow/constants';
import type { EngineReply } from '@/workflow/records';

/** Why a step can't be done. `message` is what the client goes by, `said` what the user reads. */
export class EngineFailure extends Error {
  constructor(
    readonly said: string,
    message: string = said,
  ) {
    super(message);
  }
}

/** Somebody else was faster, or the step has ended. */
export const tooLate = (said = '该任务已被其他人处理') => new EngineFailure(said, engineTexts.wrongState);

/** Answers with the reason in place of what can't be done. */
export const orReason =
  <A extends unknown[], T>(work: (...args: A) => T) =>
  (...args: A): T | EngineReply<never> => {
    try {
      return work(...args);
    } catch (error) {
      if (error instanceof EngineFailure) return { code: 'error', message: error.message, msg: error.said, data: null };
      throw error;
    }
  };
