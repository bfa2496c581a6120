import type { StartRoute } from './config';

/**
 * The route of a start page that is nothing but its process, whose definition has this key. What it is like is stored in
 * `flow_data_config`, or else said here.
 */
export const startPage = (
  key: string,
  title: readonly [chinese: string, english: string],
  usual?: StartRoute['usual'],
): StartRoute => ({
  path: `/taskguide/start/${key}`,
  title,
  component: () => import('./pages/StartByPath'),
  usual,
});

/** Keys of the process context that are called like the fields of the chosen row. */
export const likeNamed = (...names: readonly string[]): Record<string, string> =>
  Object.fromEntries(names.map((name) => [name, name]));
