/** What a document says, to tell whether a decision on it still holds. */
import { isNothing } from './pageFields';

/** Marks of the screens and the server, and by what they know rows: a save alone renews them. */
const STAMP = /^(_.*|id|uniqueId|key|(created|altered|latest)[A-Z].*)$/;

/** The values without what doesn't matter, so that the same content is the same text. */
export function said(value: unknown, immaterial: readonly string[] = []): unknown {
  if (Array.isArray(value)) return value.map((one) => said(one));
  if (typeof value !== 'object' || value === null) return value;
  const entries = Object.entries(value).filter(
    ([name, one]) => !isNothing(one) && !STAMP.test(name) && !immaterial.includes(name),
  );
  return Object.fromEntries(
    entries.sort(([one], [other]) => (one < other ? -1 : 1)).map(([name, one]) => [name, said(one)]),
  );
}
