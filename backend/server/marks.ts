/**
 * Every write of the client bears a mark. A call whose mark is known is answered with what it made the first time: when
 * the connection ends before the answer, a browser sends the same write again by itself, and later so does its user.
 */
import { Bytes, type Store } from './contract';

const MARKS = '_mark';
/** The oldest answers go when there are more than this many characters of them. */
const ROOM = 32 * 1024 * 1024;
/** What an answer takes besides its content. */
const FRAME = 500;

/** A browser repeats a request at once. */
const MOMENT = 10_000;

const JSON_TYPE = 'application/json; charset=utf-8';

interface CountingStore extends Store {
  /** How many writes there have been. */
  readonly writes: number;
}

export class Marks {
  readonly #store: CountingStore;
  readonly #running = new Map<string, Promise<unknown>>();
  #size: number;

  constructor(store: CountingStore) {
    this.#store = store;
    this.#size = store.all(MARKS).reduce((sum, { content }) => sum + sizeOf(content.formData.answer), 0);
  }

  /** Does the work, unless it was done, or is being done, under the same key. */
  async once(key: string, work: () => unknown): Promise<unknown> {
    const known = this.#store.find(MARKS, key);
    if (known) return new Bytes(String(known.content.formData.answer), JSON_TYPE);
    return this.#share(key, () => this.#run(key, work));
  }

  /** The same for answers that hold a session: they are kept for a moment only, and never on disk. */
  onceInSecret(key: string, work: () => unknown): Promise<unknown> {
    return this.#share(key, async () => work(), MOMENT);
  }

  #share(key: string, run: () => Promise<unknown>, lives = 0): Promise<unknown> {
    const running = this.#running.get(key);
    if (running) return running;
    const forget = () => this.#running.delete(key);
    const started = run().finally(() => (lives ? setTimeout(forget, lives).unref() : forget()));
    this.#running.set(key, started);
    return started;
  }

  /** What has changed nothing may be answered anew, and so may a refusal. */
  async #run(key: string, work: () => unknown): Promise<unknown> {
    const before = this.#store.writes;
    const result = await work();
    if (this.#store.writes === before || result instanceof Bytes) return result;
    const answer = JSON.stringify(result) ?? '';
    this.#store.put(MARKS, { id: key, content: { formData: { answer } } });
    this.#size += sizeOf(answer);
    if (this.#size > ROOM) this.#makeRoom();
    return new Bytes(answer, JSON_TYPE);
  }

  #makeRoom(): void {
    const old: string[] = [];
    for (const { id, content } of this.#store.all(MARKS)) {
      if (this.#size <= ROOM / 2) break;
      this.#size -= sizeOf(content.formData.answer);
      old.push(id);
    }
    this.#store.remove(MARKS, old);
  }
}

const sizeOf = (answer: unknown) => FRAME + String(answer).length;
