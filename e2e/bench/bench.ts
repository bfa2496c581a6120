import type { ReactNode } from 'react';

/** A file `<name>.bench.tsx` in this folder exports one of these as `bench`. */
export interface Bench {
  name: string;
  prepare?: () => Promise<void>;
  ours: () => ReactNode;
  /** The same, written by hand with the kit. */
  byHand: () => ReactNode;
  /** Selects the inputs that are typed into, if typing is measured. */
  typeInto?: string;
}

export interface Result {
  name: string;
  /** Milliseconds, each the median of several rounds. */
  open: { ours: number; byHand: number };
  key?: { ours: number; byHand: number };
}
