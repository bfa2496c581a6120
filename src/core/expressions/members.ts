import { toPath } from 'lodash-es';

export class EvaluationError extends Error {
  override name = 'EvaluationError';
}

/**
 * Fails an evaluation. The error is made without a stack, which takes most of the time of an error and would only show
 * this folder: while a table is drawn, rules may fail by the thousand.
 */
export function fail(message: string): never {
  throw Object.assign(Object.create(EvaluationError.prototype) as EvaluationError, {
    name: 'EvaluationError',
    message,
  });
}

/** They lead from data to the code behind it, so they are out of reach even where a value owns them. */
const HIDDEN: ReadonlySet<unknown> = new Set(['constructor', 'prototype', '__proto__']);

/**
 * What a value holds itself under a name. What its type supplies doesn't count; functions have no members. The page,
 * which events hold, is out of reach.
 */
export function ownMember(owner: unknown, key: unknown): unknown {
  if (owner === undefined || owner === null) fail(`cannot read "${String(key)}" of nothing`);
  const name = typeof key === 'number' ? key : String(key);
  if (typeof owner === 'function' || HIDDEN.has(name) || !Object.hasOwn(owner, name)) return undefined;
  const member = (owner as Record<string | number, unknown>)[name];
  return member === globalThis ? undefined : member;
}

/** The value at a dotted and bracketed path, or `fallback` when a step is missing. An empty path is the root itself. */
export function findPropValue(target: unknown, path: string, fallback?: unknown): unknown {
  let value = target;
  for (const step of path ? toPath(path) : []) {
    if (value === undefined || value === null) return fallback;
    value = ownMember(value, step);
  }
  return value === undefined ? fallback : value;
}
