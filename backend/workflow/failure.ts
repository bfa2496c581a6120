import { englishOf, type Title } from '@backend/server/texts';
import { engineTexts } from '@/workflow/constants';
import type { EngineReply } from '@/workflow/records';

/**
 * Why a step can't be done. `message` is what the client goes by, `said` and `english` what the user reads. A text that the
 * dictionary has, or that was noted with its English, can stand alone; one with a name in it has both languages here.
 */
export class EngineFailure extends Error {
  readonly said: string;
  readonly english?: string;

  constructor(said: Title | string, message?: string) {
    const [chinese, english] = typeof said === 'string' ? (said.split(' / ') as [string, string?]) : said;
    super(message ?? chinese);
    this.said = chinese;
    this.english = english || englishOf(chinese) || undefined;
  }

  /** As other services say it. */
  get both(): string {
    return this.english ? `${this.said} / ${this.english}` : this.said;
  }
}

/**
 * What somebody applied for can't be carried out as it stands, perhaps not any more. The applicant reads what to do about it,
 * and whoever decides on it that it has to be returned for that.
 */
export class Unfit extends EngineFailure {
  readonly forOthers: EngineFailure;

  constructor(fault: Title | string, [remedy, english]: Title = CHANGE) {
    const { said, english: enSaid = '' } = new EngineFailure(fault);
    const [why, enWhy] = [said, enSaid].map((one) => one.replace(/[。！.!]$/, ''));
    super([`${why}，请${remedy}`, `${enWhy}: please ${english}`]);
    this.forOthers = new EngineFailure([
      `${why}，请退回申请人${remedy}`,
      `${enWhy}: please return this, so that its applicant can ${english}`,
    ]);
  }
}

const CHANGE: Title = ['修改', 'change it'];
/** For what is brought up to date whenever its applicant opens it. */
export const REOPEN: Title = ['重新打开并核对', 'open it again and check it'];

/** Somebody else was faster, or the step has ended. */
export const tooLate = (said = '该任务已被其他人处理') => new EngineFailure(said, engineTexts.wrongState);

/** Answers with the reason in place of what can't be done. */
export const orReason =
  <A extends unknown[], T>(work: (...args: A) => T) =>
  (...args: A): T | EngineReply<never> => {
    try {
      return work(...args);
    } catch (error) {
      if (error instanceof EngineFailure) {
        const { message, said: msg, english: enMsg } = error;
        return { code: 'error', message, msg, enMsg, data: null };
      }
      throw error;
    }
  };
