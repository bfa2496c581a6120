/**
 * The store's memory on disk: one file with a line per group of writes that belong together. When half of them have been
 * replaced since, the next start writes it afresh without them.
 */
import {
  closeSync,
  existsSync,
  fsyncSync,
  ftruncateSync,
  mkdirSync,
  openSync,
  readFileSync,
  readSync,
  renameSync,
  rmSync,
  writeSync,
} from 'node:fs';
import { join } from 'node:path';
import type { Stored } from '@backend/server/contract';

export type Write =
  { put: string; document: Stored } | { remove: string; ids: string[] } | { number: string; value: number };

export class Journal {
  readonly #file: string;
  readonly #lock: string;
  #descriptor = -1;
  /** Of the whole lines. */
  #length = 0;
  /** How many writes the past holds. */
  #past = 0;

  constructor(folder: string) {
    // The key that signs the sessions lies here too, and is nothing for other users of this machine.
    mkdirSync(folder, { recursive: true, mode: 0o700 });
    this.#file = join(folder, 'store.jsonl');
    this.#lock = join(folder, 'lock');
    takeLock(this.#lock);
  }

  /** Everything that was ever acknowledged, oldest first. */
  *past(): Generator<Write> {
    let line = 0;
    for (const content of linesOf(this.#file)) {
      line += 1;
      try {
        const writes = JSON.parse(content.toString()) as Write[];
        yield* writes;
        this.#past += writes.length;
      } catch (error) {
        throw new Error(`${this.#file} is damaged in line ${line}`, { cause: error });
      }
      this.#length += content.length + 1;
    }
  }

  /** Goes on from the past, or from what is left of it. */
  begin(left: readonly Write[]): void {
    if (this.#past > 2 * left.length) this.#shorten(left);
    this.#descriptor = openSync(this.#file, 'a');
    // Behind half a line, the next one would be lost with it.
    ftruncateSync(this.#descriptor, this.#length);
  }

  append(writes: readonly Write[]): void {
    const line = Buffer.from(`${JSON.stringify(writes)}\n`);
    try {
      for (let done = 0; done < line.length; ) done += writeSync(this.#descriptor, line, done);
      this.#length += line.length;
    } catch (error) {
      // A full disk must not leave half a line in the middle of the file.
      if (this.#descriptor !== -1) ftruncateSync(this.#descriptor, this.#length);
      throw error;
    }
  }

  close(): void {
    if (this.#descriptor === -1) return;
    closeSync(this.#descriptor);
    this.#descriptor = -1;
    rmSync(this.#lock, { force: true });
  }

  /** Replaces the past by what is left of it. Where the disk has no room for both, the past stays. */
  #shorten(left: readonly Write[]): void {
    const fresh = `${this.#file}.new`;
    const before = this.#length;
    rmSync(fresh, { force: true });
    this.#descriptor = openSync(fresh, 'a');
    this.#length = 0;
    try {
      for (const write of left) this.append([write]);
      fsyncSync(this.#descriptor);
      renameSync(fresh, this.#file);
    } catch {
      rmSync(fresh, { force: true });
      this.#length = before;
    } finally {
      closeSync(this.#descriptor);
    }
  }
}

const PIECE = 1024 * 1024;

/** The whole lines of a file that can be larger than what is read at once. */
function* linesOf(file: string): Generator<Buffer> {
  if (!existsSync(file)) return;
  const descriptor = openSync(file, 'r');
  try {
    const begun: Buffer[] = [];
    for (;;) {
      const piece = Buffer.allocUnsafe(PIECE);
      const length = readSync(descriptor, piece);
      // A kill in the middle of a write leaves half a line; its sender never had an answer.
      if (!length) return;
      let start = 0;
      for (let end = piece.indexOf(0x0a); end !== -1 && end < length; end = piece.indexOf(0x0a, start)) {
        yield Buffer.concat([...begun.splice(0), piece.subarray(start, end)]);
        start = end + 1;
      }
      begun.push(piece.subarray(start, length));
    }
  } finally {
    closeSync(descriptor);
  }
}

function readIfThere(file: string): Buffer {
  try {
    return readFileSync(file);
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return Buffer.alloc(0);
    throw error;
  }
}

/** Two back ends on one folder would overwrite each other's data. */
function takeLock(file: string): void {
  const owner = Number(readIfThere(file).toString());
  if (owner && owner !== process.pid && isRunning(owner)) {
    throw new Error(
      `Process ${owner} is already using these data. Stop it, or delete ${file} if it isn't this program.`,
    );
  }
  const descriptor = openSync(file, 'w');
  writeSync(descriptor, String(process.pid));
  closeSync(descriptor);
}

function isRunning(id: number): boolean {
  try {
    process.kill(id, 0);
    return true;
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'EPERM';
  }
}
