/** Writes that wait until the user pauses. A save finishes them first, so that nothing typed is left behind. */
const waiting = new Set<DelayedWrite>();

export class DelayedWrite {
  private timer: ReturnType<typeof setTimeout> | undefined;
  private write: (() => unknown) | undefined;

  constructor(private readonly delay = 400) {}

  /** Replaces what was still waiting. */
  later(write: () => unknown): void {
    clearTimeout(this.timer);
    this.write = write;
    this.timer = setTimeout(() => void this.now(), this.delay);
    waiting.add(this);
  }

  async now(): Promise<void> {
    clearTimeout(this.timer);
    waiting.delete(this);
    const { write } = this;
    this.write = undefined;
    await write?.();
  }
}

export const finishPendingWrites = async (): Promise<void> => {
  await Promise.all([...waiting].map((write) => write.now()));
};
