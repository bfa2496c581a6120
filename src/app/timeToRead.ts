import type { Notices } from '@/core/notices';

/** The kit's own, which is enough for a few words. */
const SECONDS = 3;
const MOST_SECONDS = 15;
const LETTERS_A_SECOND = 15;

/** How long it takes to notice a text and to read it. A Chinese character counts as two or three letters. */
function secondsFor(text: string): number {
  const characters = text.match(/[\u3000-\u9fff]/g)?.length ?? 0;
  return Math.min(1 + (text.length + 1.5 * characters) / LETTERS_A_SECOND, MOST_SECONDS);
}

/** A refusal that names a term, an amount and a way out stays until it can have been read. */
export function withTimeToRead({ message, ...others }: Notices): Notices {
  const sayWith =
    (say: Notices['message']['warning']): Notices['message']['warning'] =>
    (content, ...more) => {
      const duration = typeof content === 'string' && !more.length ? secondsFor(content) : SECONDS;
      if (duration <= SECONDS) return say(content, ...more);
      // Told once more, it takes its own place; what lies below stays in reach.
      return say({ key: String(content), content: String(content), duration, style: { pointerEvents: 'none' } });
    };
  const { success, info, warning, error } = message;
  const longer = { success: sayWith(success), info: sayWith(info), warning: sayWith(warning), error: sayWith(error) };
  return { ...others, message: { ...message, ...longer } };
}
