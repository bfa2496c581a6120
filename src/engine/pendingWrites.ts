/** Writes that wait until the user pauses. A save begins them at once, so that nothing typed is left behind. */
const waiting = new Set<DelayedWrite>();

export class DelayedWrite {
  private timer: ReturnType<typeof setTimeout> | undefined;
  private write: (() => Promise<void>) | undefined;

  constructor(private readonly delay = 400) {}

  /** Replaces what was still waiting. */
  later(write: () => Promise<void>): void {
    clearTimeout(this.timer);
    this.write = write;
    this.timer = setTimeout(() => this.now(), this.delay);
    waiting.add(this);
  }

  now(): void {
    clearTimeout(this.timer);
    waiting.delete(this);
    const { write } = this;
    this.write = undefined;
    if (write) finishBeforeSave(write());
  }
}

/** Work that waits for its turn, by owner and name. */
const turns = new WeakMap<object, Map<string, { write: DelayedWrite; skip: () => void }>>();

/**
 * Work that begins when the user pauses, or saves: one per owner and name. It answers nothing when it was asked for anew
 * before its turn came.
 */
export async function whenPaused<T>(
  owner: object,
  name: string,
  delay: number,
  work: () => T,
): Promise<Awaited<T> | undefined> {
  const ofOwner = turns.get(owner) ?? new Map();
  turns.set(owner, ofOwner);
  const before = ofOwner.get(name);
  before?.skip();
  const write: DelayedWrite = before?.write ?? new DelayedWrite(delay);
  const isDue = await new Promise<boolean>((answer) => {
    ofOwner.set(name, { write, skip: () => answer(false) });
    write.later(async () => {
      ofOwner.delete(name);
      answer(true);
    });
  });
  return isDue ? await work() : undefined;
}

const running = new Set<Promise<void>>();

/** Nobody is kept from saving by a rule that hangs, or that waits for a save of its own. */
export const PATIENCE = 10_000;

/** What follows from a change belongs to the data, too: a save waits until it is there. */
export function finishBeforeSave(work: Promise<void>): void {
  const isOver = new Promise<void>((resolve) => {
    const timer = setTimeout(resolve, PATIENCE);
    void work.catch(console.error).then(() => {
      clearTimeout(timer);
      resolve();
    });
  });
  running.add(isOver);
  void isOver.then(() => running.delete(isOver));
}

export const finishPendingWrites = async (): Promise<void> => {
  // What is written can have followers in its turn: a cell changes its list, and the list has rules of its own.
  while (running.size || waiting.size) {
    for (const write of waiting) write.now();
    await Promise.all(running);
  }
};
