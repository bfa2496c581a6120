import { isEqual, get as valueAt } from 'lodash-es';
import type { FormValues } from '@/core/documents';

export type Path = readonly (string | number)[];

/**
 * The data of one document while it is edited, and who hears of its changes. Each change is merged into the newest data,
 * so that two quick changes, or a late answer, never undo each other. Fields listen to the entries they are drawn from;
 * typing in one of them leaves the others alone.
 */
export class FormModel {
  private version = 0;
  private readonly changedAt = new Map<string, number>();
  private readonly listeners = new Map<string, Set<() => void>>();
  private readonly followers = new Set<(changed: FormValues) => void>();
  private readonly own = new WeakSet<FormValues>();

  constructor(
    private current: FormValues,
    /** Told of each change by the user or by a rule; false takes it back. */
    private readonly accepts: (before: FormValues, changed: FormValues) => boolean = () => true,
  ) {
    this.own.add(current);
  }

  /** How often the user or a rule has changed something. */
  edits = 0;

  get data(): FormValues {
    return this.current;
  }

  /** Whether these data came from here, rather than from an owner that puts others in their place. */
  isOwn(data: FormValues): boolean {
    return this.own.has(data);
  }

  at(path: Path): unknown {
    return path.length ? valueAt(this.current, path as (string | number)[]) : this.current;
  }

  /** A change by the user or by a rule. Answers whether it stands. */
  change(values: FormValues): boolean {
    const before = this.current;
    this.merge(values);
    if (this.accepts(before, values)) {
      this.edits += 1;
      return true;
    }
    this.merge(Object.fromEntries(Object.keys(values).map((name) => [name, before[name]])));
    return false;
  }

  changeAt([top, ...rest]: Path, value: unknown): boolean {
    if (top === undefined) return this.change(value as FormValues);
    return this.change({ [top]: rest.length ? withValueAt(this.current[top], rest, value) : value });
  }

  /** A change by the user after which the document may have fewer entries. */
  changeTo(data: FormValues): void {
    this.replace(data);
    this.edits += 1;
  }

  /** Takes values without asking. */
  merge(values: FormValues): void {
    this.take({ ...this.current, ...values }, values);
  }

  /** Puts other data in the place of all. Entries that say the same stay as they are, and their fields with them. */
  replace(data: FormValues): void {
    const before = this.current;
    const next: FormValues = { ...data };
    const changed: FormValues = {};
    for (const name of Object.keys({ ...before, ...data })) {
      if (!isEqual(before[name], data[name])) changed[name] = data[name];
      else if (name in next) next[name] = before[name];
    }
    if (Object.keys(changed).length) this.take(next, changed);
  }

  private take(data: FormValues, changed: FormValues): void {
    this.current = data;
    this.own.add(data);
    this.announce(changed, data);
  }

  private announce(changed: FormValues, data: FormValues): void {
    this.version += 1;
    const told = new Set<() => void>();
    for (const name of [...Object.keys(changed), ANY]) {
      this.changedAt.set(name, this.version);
      for (const listener of this.listeners.get(name) ?? []) told.add(listener);
    }
    const now = Object.fromEntries(Object.keys(changed).map((name) => [name, data[name]]));
    for (const follower of this.followers) follower(now);
    for (const listener of told) listener();
  }

  /** Tells of changes of these top-level entries. */
  listen(names: readonly string[], listener: () => void): () => void {
    for (const name of names) {
      const listeners = this.listeners.get(name) ?? new Set();
      listeners.add(listener);
      this.listeners.set(name, listeners);
    }
    return () => {
      for (const name of names) this.listeners.get(name)?.delete(listener);
    };
  }

  /** A number that changes whenever one of these entries does. */
  versionOf(names: readonly string[]): number {
    let latest = 0;
    for (const name of names) latest = Math.max(latest, this.changedAt.get(name) ?? 0);
    return latest;
  }

  /** Tells of every change, with the entries that changed. */
  follow(follower: (changed: FormValues) => void): () => void {
    this.followers.add(follower);
    return () => this.followers.delete(follower);
  }
}

/** Listens to every entry. */
export const ANY = '*';

/** A copy of the record or list with another value at the path; what lies beside the path is shared. */
function withValueAt(target: unknown, [step, ...rest]: Path, value: unknown): unknown {
  if (step === undefined) return value;
  const isList = Array.isArray(target) || (typeof step === 'number' && !target);
  const copy = isList ? [...((target as unknown[]) ?? [])] : { ...(target as object) };
  return Object.assign(copy, { [step]: withValueAt(valueAt(target, [step]), rest, value) });
}
