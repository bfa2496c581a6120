/** Writes that wait until the user pauses. A save finishes them first, so that nothing typed is left behind. */
const waiting = new Set<DelayedWrite>();

export class DelayedWrite {
  private timer: ReturnType<typeof setTimeout> | undefined;
  private write: (() => unknown) | undefined;
  private running: Promise<unknown> | undefined;

  constructor(private readonly delay = 400) {}

  /** Replaces what was still waiting. */
  later(write: () => unknown): void {
    clearTimeout(this.timer);
    this.write = write;
    this.timer = setTimeout(() => void this.now(), this.delay);
    waiting.add(this);
  }

  /** Resolves when also what was on its way already has arrived. */
  async now(): Promise<void> {
    clearTimeout(this.timer);
    const { write } = this;
    this.write = undefined;
    const running = write ? Promise.all([this.running, write()]) : this.running;
    this.running = running;
    try {
      await running;
    } finally {
      if (this.running === running) {
        this.running = undefined;
        if (!this.write) waiting.delete(this);
      }
    }
  }
}

const followUps = new Set<Promise<void>>();

/** What follows from a change belongs to the data, too: a save waits until it is there. */
export function finishBeforeSave(followUp: Promise<void>): void {
  followUps.add(followUp);
  const forget = () => followUps.delete(followUp);
  followUp.then(forget, forget);
}

export const finishPendingWrites = async (): Promise<void> => {
  // What is written can have followers in its turn: a cell changes its list, and the list has rules of its own.
  while (followUps.size || waiting.size) {
    await Promise.all([...followUps, ...[...waiting].map((write) => write.now())]);
  }
};
