/** Puts together what two sides made of the same document. */
import { isEqual, isPlainObject } from 'lodash-es';
import { isEmptyValue } from '@/core/values';
import type { FormValues } from './types';

interface Merged {
  data: FormValues;
  /** The entries that both sides changed, each in its own way. They stay as they are in `mine`. */
  disputed: string[];
}

/** An entry that only one side changed is taken from that side; records and the rows of lists are compared in themselves. */
export function mergeChanges(before: FormValues, mine: FormValues, theirs: FormValues): Merged {
  const data: FormValues = {};
  const disputed: string[] = [];
  for (const name of new Set([...Object.keys(mine), ...Object.keys(theirs)])) {
    const merged = mergeValue(before[name], mine[name], theirs[name]);
    if (merged.value !== undefined) data[name] = merged.value;
    if (merged.isDisputed) disputed.push(name);
  }
  return { data, disputed };
}

export interface Dispute {
  /** The names of the entry and of what it stands in; a row of a list counts with its id. */
  path: readonly string[];
  /** Nothing for a row that this side has deleted. */
  mine: unknown;
  theirs: unknown;
}

/** What exactly both sides changed, down to the fields of rows. */
export const disputesIn = (before: FormValues, mine: FormValues, theirs: FormValues): Dispute[] =>
  mergeChanges(before, mine, theirs).disputed.flatMap((name): Dispute | Dispute[] => {
    const [old, own, other] = [before, mine, theirs].map(({ [name]: value }) => partsOf(value));
    if (!old || !own || !other) return { path: [name], mine: mine[name], theirs: theirs[name] };
    return disputesIn(old, own, other).map(({ path, ...sides }) => ({ path: [name, ...path], ...sides }));
  });

const partsOf = (value: unknown) => (isRecord(value) ? value : byId(value));

/** The entries as the page knew them, but for those that an unanswered write of its own has changed on the server. */
export function withArrived(known: FormValues, sent: FormValues, there: FormValues): FormValues {
  const names = Object.keys({ ...known, ...there });
  return Object.fromEntries(names.map((name) => [name, (isSame(sent[name], there[name]) ? there : known)[name]]));
}

function mergeValue(before: unknown, mine: unknown, theirs: unknown): { value: unknown; isDisputed?: boolean } {
  if (isSame(theirs, before) || isSame(mine, theirs)) return { value: mine };
  if (isSame(mine, before)) return { value: theirs };
  const [old, own, other] = [before ?? [], mine, theirs].map(byId);
  if (old && own && other) {
    const { data, disputed } = mergeChanges(old, own, other);
    // The keys of a record would put ids that are numbers into another order.
    const ids = new Set([mine, theirs].flatMap((rows) => (rows as Row[]).map(({ id }) => id)));
    return {
      value: [...ids].flatMap((id) => data[id] ?? []),
      isDisputed: disputed.length > 0,
    };
  }
  if (isRecord(before) && isRecord(mine) && isRecord(theirs)) {
    const { data, disputed } = mergeChanges(before, mine, theirs);
    return { value: data, isDisputed: disputed.length > 0 };
  }
  return { value: mine, isDisputed: true };
}

const isSame = (one: unknown, other: unknown) => (isEmptyValue(one) ? isEmptyValue(other) : isEqual(one, other));

const isRecord = (value: unknown): value is FormValues => isPlainObject(value);

type Row = FormValues & { id: string };

/** The rows of an inner list by their ids; nothing for any other list, nor where two rows share an id. */
function byId(rows: unknown): FormValues | undefined {
  if (!Array.isArray(rows) || !rows.every((row) => isRecord(row) && typeof row.id === 'string')) return undefined;
  const found = Object.fromEntries((rows as Row[]).map((row) => [row.id, row]));
  return Object.keys(found).length === rows.length ? found : undefined;
}
