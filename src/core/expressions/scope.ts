import { Scope, visible } from './boundary';
import { helperFor } from './helpers';

/**
 * What the settings of a component see: what it is given here, and its properties with and without `props` before
 * them. A bare record of properties passes for a component.
 */
export function scopeOf(given: object): Scope {
  const seen = visible(given) ?? {};
  if (seen instanceof Scope) return seen;
  const { props = seen } = seen as { props?: object };
  return new Scope([seen, { props }, props], (name) => helperFor(name, seen));
}
