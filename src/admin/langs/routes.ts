/*
 * Maps the dictionary's address to its page, whose code is imported on demand.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  { path: '/Langs/dictionary', component: () => import('./pages/LangsPage'), title: ['翻译词典', 'Translations'] },
] satisfies RouteRecord[];
