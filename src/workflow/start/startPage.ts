import type { RouteRecord } from '@/core/routing/routes';

/** The route of a start page that is nothing but its process, whose definition has this key. */
export const startPage = (key: string, title: readonly [chinese: string, english: string]): RouteRecord => ({
  path: `/taskguide/start/${key}`,
  title,
  component: () => import('./pages/StartByPath'),
});
