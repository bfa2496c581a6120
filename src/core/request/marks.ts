/**
 * Every write bears a mark, by which the server knows it again and answers with what the first one made. A browser sends
 * a write a second time by itself when the connection ends before the answer, and then its user presses again. A mark
 * ends with any answer: an equal row that somebody enters later is a row of its own.
 */

interface Sent {
  mark: string;
  address: string;
  /** What tells the next try from another write: the object that it is for, or else its content. */
  subject: unknown;
  at: number;
}

/** The writes without an answer. Nobody knows whether they arrived. */
let lost: Sent[] = [];

const MOST = 100;
/** Whoever sends the same content after this time means a new write, unless it says what the write is for. */
const LONG_AGO = 10 * 60_000;

/** The mark for a write: that of the try whose answer was lost, or a new one. */
export function markWrite(address: string, subject: unknown) {
  const now = Date.now();
  lost = lost.filter((one) => typeof one.subject !== 'string' || now - one.at < LONG_AGO);
  const before = lost.find((one) => one.address === address && one.subject === subject);
  // Two equal writes at the same time are two.
  lost = lost.filter((one) => one !== before);
  const sent: Sent = { mark: before?.mark ?? newMark(), address, subject, at: now };
  return {
    headers: { 'Idempotency-Key': sent.mark },
    lose(): void {
      lost = [...lost, { ...sent, at: Date.now() }].slice(-MOST);
    },
    /** What was lost before this write began is history: sending it again is to undo what this one has changed. */
    settle(): void {
      if (!before)
        lost = lost.filter((one) => one.address !== address || typeof one.subject !== 'string' || one.at > now);
    },
  };
}

/** Whether a write for this object may have arrived although its answer didn't. */
export const isInDoubt = (subject: object): boolean => lost.some((one) => one.subject === subject);

/** Pages that came without HTTPS have no `randomUUID`. */
const newMark = (): string =>
  [...crypto.getRandomValues(new Uint8Array(16))].map((byte) => byte.toString(16).padStart(2, '0')).join('');
