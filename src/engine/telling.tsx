/** What the form page says, and asks. */
import type { ReactNode } from 'react';
import { message } from '@/core/notices';
import { noteFailure, RequestFailure, reasonOf, tellFailure } from '@/core/request';

let last = 0;

/** What a form said last is over: it is tried again. */
export const takeBack = (): void => void message.destroy(`form-${last}`);

const SECONDS = { success: 3, warning: 8, error: 8 };
/** A notice stands before the tabs of a form, which stay in reach. */
const style = { pointerEvents: 'none' } as const;

/** What a form says takes the place of what it said before. Failures stay long enough to be noticed. */
export function say(kind: keyof typeof SECONDS, content: ReactNode, duration = SECONDS[kind]): string {
  takeBack();
  last += 1;
  const key = `form-${last}`;
  message[kind]({ key, content, duration, style });
  return key;
}

/** All messages in one notice; a long form would otherwise fill the screen with them. */
export function tellAll(messages: readonly string[]): void {
  const lines = [...new Set(messages)];
  const key = say(
    'error',
    <span className="form-messages">
      {lines.map((line) => (
        <span key={line}>{line}</span>
      ))}
    </span>,
    // They stand beside the fields too.
    Math.min(3 + lines.length / 2, SECONDS.error),
  );
  // It may cover the very fields that the user goes on to mend, or follow to another screen.
  window.addEventListener('pointerdown', () => message.destroy(key), { once: true });
}

/** "保存失败! 您的网络发生异常…": what failed and why, in one sentence. */
export function sentenceOf(what: string, error: unknown): string {
  if (error instanceof RequestFailure && error.details.isWhole) return error.message;
  const why = error instanceof Error ? reasonOf(error) : '';
  return why && !why.startsWith(what) ? `${what} ${why}` : why || what;
}

/** Says what failed and why. Of a session that has ended the dialog that asks to sign in again says enough. */
export function sayFailed(what: string, error: unknown): void {
  console.error(error);
  noteFailure(error, true);
  if (error instanceof RequestFailure && error.kind === 'session' && error.told) return;
  say('error', sentenceOf(what, error));
}

/** For steps that have no words of their own. */
export const tellWhy = (error: unknown): void => tellFailure(error, (text) => say('error', text));
