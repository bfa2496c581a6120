import { isEqual, setWith, get as valueAt } from 'lodash-es';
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
    /** Asked before a change is taken; false refuses it. */
    private readonly accepts: (before: FormValues, changed: FormValues) => boolean = () => true,
  ) {
    this.own.add(current);
  }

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

  /** A change by the user or by a rule. Answers whether it was taken. */
  change(values: FormValues): boolean {
    if (!this.accepts(this.current, values)) {
      this.announce(values, this.current);
      return false;
    }
    this.merge(values);
    return true;
  }

  changeAt([top, ...rest]: Path, value: unknown): boolean {
    if (top === undefined) return this.change(value as FormValues);
    return this.change({ [top]: rest.length ? withValueAt(this.current[top], rest, value) : value });
  }

  /** Takes values without asking. */
  merge(values: FormValues): void {
    this.take({ ...this.current, ...values }, values);
  }

  /** Puts other data in the place of all. */
  replace(data: FormValues): void {
    const before = this.current;
    const names = Object.keys({ ...before, ...data }).filter((name) => !isEqual(before[name], data[name]));
    this.take(data, Object.fromEntries(names.map((name) => [name, data[name]])));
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
function withValueAt(target: unknown, path: Path, value: unknown): unknown {
  const [step, ...rest] = path;
  if (step === undefined) return value;
  const copy = Array.isArray(target)
    ? [...target]
    : typeof step === 'number' && !target
      ? []
      : { ...(target as object) };
  return setWith(copy, [step], withValueAt(valueAt(target, [step]), rest, value));
}
