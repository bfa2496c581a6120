/**
 * Lists keep what they work out from a document for a day. If the first ones of the day worked it out for all documents,
 * nobody else would be answered for seconds. So it is done ahead, after the start and after midnight, in pieces between the calls.
 */
import dayjs from 'dayjs';
import type { Store } from './contract';

/** Works out a little with each step: a file `ahead.ts` exports what its area's lists keep as `ahead`. */
export type Ahead = (store: Store, today: string) => Iterable<unknown>;

const areas = import.meta.glob<Ahead>('/backend/**/ahead.ts', { eager: true, import: 'ahead' });

/** For how many milliseconds a call may have to wait. */
const PIECE = 10;
const MINUTE = 60_000;

/** What it returns ends it. */
export function workAhead(store: Store, now: () => Date): () => void {
  let day = '';
  let left: Iterator<unknown> | undefined;
  const go = () => {
    const today = dayjs(now()).format('YYYY-MM-DD');
    if (today !== day) left = stepsOf(store, today);
    day = today;
    const end = performance.now() + PIECE;
    while (left && performance.now() < end) if (left.next().done) left = undefined;
    timer = setTimeout(go, left ? 0 : MINUTE).unref();
  };
  let timer = setTimeout(go).unref();
  return () => clearTimeout(timer);
}

function* stepsOf(store: Store, today: string) {
  for (const ahead of Object.values(areas)) {
    try {
      yield* ahead(store, today);
    } catch {
      // Whoever asks for such a list hears what is wrong.
    }
  }
}
