import type { Stored } from './contract';

/** Finds the first document that has a value, and reads a list only once for all values that are asked for. */
export function firstBy(fieldOf: (document: Stored) => unknown) {
  const known = new WeakMap<readonly Stored[], ReadonlyMap<unknown, Stored>>();
  return (documents: readonly Stored[], value: unknown): Stored | undefined => {
    const found = known.get(documents) ?? new Map(documents.toReversed().map((one) => [fieldOf(one), one]));
    known.set(documents, found);
    return found.get(value);
  };
}
