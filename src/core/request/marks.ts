/**
 * Every write bears a mark, by which the server knows it again and answers with what the first one made. A browser sends
 * a write a second time by itself when the connection ends before the answer, and then its user presses again. A mark
 * ends with any answer: an equal row that somebody enters later is a row of its own.
 */

interface Sent {
  mark: string;
  address: string;
  /** What the write happens once for; without it, equal content tells the next try from another write. */
  once?: object | string;
  content?: unknown;
  at: number;
}

/** The writes without an answer. Nobody knows whether they arrived. */
let lost: Sent[] = [];

const MOST = 100;
/** Whoever sends the same content after this time means a new write. */
const LONG_AGO = 10 * 60_000;

/** The mark for a write: that of the try whose answer was lost, or a new one. */
export function markWrite(address: string, content: unknown, once?: object | string) {
  const now = Date.now();
  lost = lost.filter((one) => one.once || now - one.at < LONG_AGO);
  const before = lost.find(
    (one) => one.address === address && one.once === once && (once !== undefined || one.content === content),
  );
  // Two equal writes at the same time are two.
  lost = lost.filter((one) => one !== before);
  const mark = before?.mark ?? newMark();
  return {
    headers: { 'Idempotency-Key': mark },
    lose(): void {
      const sent = { mark, address, at: Date.now(), ...(once === undefined ? { content } : { once }) };
      lost = [...lost, sent].slice(-MOST);
    },
    /** What was lost before this write began is history: sending it again is to undo what this one has changed. */
    settle(): void {
      if (before) return;
      const isUndone = (one: Sent) =>
        // Any other operation can have brought a task back to where the lost one found it.
        typeof one.once === 'string' ? typeof once === 'string' : !one.once && one.address === address;
      lost = lost.filter((one) => one.at > now || !isUndone(one));
    },
  };
}

/** Whether a write for this object may have arrived although its answer didn't. */
export const isInDoubt = (once: object | string): boolean => lost.some((one) => one.once === once);

/** An id that nothing else has. Pages that came without HTTPS have no `randomUUID`. */
export const newMark = (): string =>
  [...crypto.getRandomValues(new Uint8Array(16))].map((byte) => byte.toString(16).padStart(2, '0')).join('');
