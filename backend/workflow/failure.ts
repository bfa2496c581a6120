import { engineTexts } from '@/workflow/constants';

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
