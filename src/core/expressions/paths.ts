import { isNil, toPath } from 'lodash-es';
import { ownMember, plainData, visible } from './boundary';

/** The value at a dotted and bracketed path, or `fallback` when a step is missing. An empty path is the root itself. */
export function findPropValue(target: unknown, path: string, fallback?: unknown): unknown {
  const value = follow(target, toPath(path), (step) => step);
  return value === undefined ? fallback : value;
}

/** The same for a path that a stored setting leads into a component, or into a record that holds more than data. */
export const findData = (root: unknown, path: string): unknown => plainData(follow(root, toPath(path), visible));

/** The function that a path names. Only its last step leaves the data. */
export function findFunction(root: unknown, path: string): ((...args: unknown[]) => unknown) | undefined {
  const steps = toPath(path);
  const name = steps.pop();
  const owner = follow(root, steps, visible);
  const found = isNil(owner) || !name ? undefined : ownMember(owner, name);
  return typeof found === 'function' ? (found as (...args: unknown[]) => unknown) : undefined;
}

function follow(root: unknown, path: string[], look: (value: unknown) => unknown): unknown {
  let value = look(root);
  for (const step of path) {
    if (isNil(value)) return undefined;
    value = look(ownMember(value, step));
  }
  return value;
}
