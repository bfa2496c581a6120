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
  /** What a key does, where it is more than one letter more. */
  type?: (input: HTMLInputElement) => void;
  /** Selects the boxes that are ticked, if that is measured. */
  tick?: string;
  /** The page is scrolled from its top to its end. */
  isScrolled?: boolean;
}

export type Part = 'open' | 'key' | 'tick' | 'scroll';

export interface Result {
  name: string;
  /** Milliseconds, each the median of several rounds. */
  parts: Partial<Record<Part, { ours: number; byHand: number }>>;
}

/** As if somebody had typed it. */
export function write(input: HTMLInputElement | HTMLTextAreaElement, text: string): void {
  Object.getOwnPropertyDescriptor(Object.getPrototypeOf(input), 'value')?.set?.call(input, text);
  input.dispatchEvent(new Event('input', { bubbles: true }));
}
