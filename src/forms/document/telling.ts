import type { ReactNode } from 'react';
import { message } from '@/core/notices';
import { RequestFailure } from '@/core/request';

let last = 0;

/** What a form said last is over: it is tried again. */
export const takeBack = (): void => void message.destroy(`form-${last}`);

const SECONDS = { success: 3, error: 8 };
/** A notice stands before the tabs of a form, which stay in reach. */
const style = { pointerEvents: 'none' } as const;

/** What a form says takes the place of what it said before. Failures stay long enough to be noticed. */
export function say(kind: keyof typeof SECONDS, content: ReactNode, duration = SECONDS[kind]): void {
  takeBack();
  last += 1;
  message[kind]({ key: `form-${last}`, content, duration, style });
}

/** "保存失败! 您的网络发生异常…": what failed and why, in one sentence. */
export function sentenceOf(what: string, error: unknown): string {
  const why = error instanceof Error ? error.message : '';
  return why && !why.startsWith(what) ? `${what} ${why}` : why || what;
}

/** For steps that have no words of their own: says why the server refused, unless the user knows already. */
export function tellRefusal(error: unknown): void {
  console.error(error);
  if (error instanceof RequestFailure && !error.told) say('error', error.message);
}
