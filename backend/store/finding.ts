/** What is found out about a list of documents is good for as long as its collection doesn't change. */
import type { Stored } from '@backend/server/contract';
import { once, orderBy } from 'lodash-es';

type Documents = readonly Stored[];

let kept = 0;

/** How many findings were kept since the start: whoever asks again finds them. */
export const keptSoFar = (): number => kept;

/** Many read what is kept, and its rows: whoever writes into them by mistake hears of it at once. */
function fixed<T>(found: T): T {
  if (Array.isArray(found)) for (const row of found) Object.freeze(row);
  return Object.freeze(found);
}

/** Works something out once for each state of a list. */
export function oncePerList<T extends object>(workOut: (documents: Documents) => T): (documents: Documents) => T {
  const known = new WeakMap<Documents, T>();
  return (documents) => {
    const last = known.get(documents);
    if (last) return last;
    const found = fixed(workOut(documents));
    known.set(documents, found);
    kept++;
    return found;
  };
}

/** Finds the first document that has a value. */
export function firstBy(fieldOf: (document: Stored) => unknown) {
  const firsts = oncePerList((documents) => new Map(documents.toReversed().map((one) => [fieldOf(one), one])));
  return (documents: Documents, value: unknown): Stored | undefined => firsts(documents).get(value);
}

/** Finds all documents that have a value, in their order. */
export function allBy(fieldOf: (document: Stored) => unknown) {
  const groups = oncePerList((documents) => {
    const found = new Map<unknown, Stored[]>();
    for (const one of documents) {
      const value = fieldOf(one);
      const others = found.get(value);
      if (others) others.push(one);
      else found.set(value, [one]);
    }
    return found;
  });
  return (documents: Documents, value: unknown): Documents => groups(documents).get(value) ?? [];
}

/**
 * Works something out once for a document, until another of the things that it comes from, or the day, is another one.
 *
 * Of ten thousand loans, that is some hundred thousand rows. Where the literal of a row begins with a spread, the engine gives
 * each row a hidden class of its own, which takes ten times as long and three times the memory: a field comes first.
 */
export function oncePerDocument<D extends object, O extends readonly unknown[], T>(
  workOut: (document: D, ...others: O) => T,
): (document: D, ...others: O) => T {
  const known = new WeakMap<D, { others: O; found: T }>();
  return (document, ...others) => {
    const last = known.get(document);
    const isSame = last?.others.length === others.length && last.others.every((one, at) => one === others[at]);
    if (last && isSame) return last.found;
    const found = fixed(workOut(document, ...others));
    known.set(document, { others, found });
    kept++;
    return found;
  };
}

/** Orders rows by a field as `orderBy` does, but compares each of its values once: thousands of rents fall due on one day. */
export function orderByShared<R extends object>(rows: readonly R[], field: keyof R): R[] {
  const groups = new Map<unknown, R[]>();
  for (const row of rows) {
    const others = groups.get(row[field]);
    if (others) others.push(row);
    else groups.set(row[field], [row]);
  }
  return orderBy([...groups], ([value]) => value).flatMap(([, own]) => own);
}

/** Adds fields to a row that are found out when one of them is read: of many rows, users see a page. */
export function whenRead<R extends object, M extends object>(
  row: R,
  names: readonly (keyof M & string)[],
  find: () => M,
): R & M {
  const found = once(find);
  for (const name of names) Object.defineProperty(row, name, { enumerable: true, get: () => found()[name] });
  return row as R & M;
}
