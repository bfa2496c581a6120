import { visible } from './boundary';

/**
 * What the settings of a component see: what it is given here, and its properties with and without `props` before
 * them. A bare record of properties passes for a component.
 */
export function scopeOf(given: object): object {
  const seen = (visible(given) ?? {}) as { props?: object };
  const { props = seen } = seen;
  return { ...props, ...seen, props };
}
