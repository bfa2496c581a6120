/*
 * Puts together the routes for lists: four pages with fixed paths, then a route for each list and
 * record that the `lists.ts` files declare. Those settings are imported eagerly, because the
 * exported array is built from them at once, whereas the code of a screen is loaded only when its
 * `component` is called.
 */
import type { ComponentType } from 'react';
import type { RouteRecord, ScreenProps } from '@/core/routing/routes';
import type { ListRoute, RecordRoute } from './contract';

/** Lists and records that are only settings stand in a file `lists.ts` of their area. */
const files = import.meta.glob<{ lists?: ListRoute[]; records?: RecordRoute[] }>('/src/**/lists.ts', { eager: true });
const areas = Object.values(files);

const screen = (
  { path, title, authority }: ListRoute | RecordRoute,
  load: () => Promise<ComponentType<ScreenProps>>,
): RouteRecord => ({
  path,
  title,
  authority,
  // The loaded component is wrapped like a module with a default export, the same shape that the
  // `import()` calls of the fixed pages give.
  component: async () => ({ default: (await load()) as ComponentType<never> }),
});

/**
 * Spreading a falsy value adds nothing, so `alone` is absent unless isScreenOnPhone is set.
 */
const listScreen = (row: ListRoute): RouteRecord => ({
  ...screen(row, async () => (await import('./ListScreen')).listScreenOf(row)),
  ...(row.isScreenOnPhone && { alone: 'phone' }),
});
const recordScreen = (row: RecordRoute) =>
  screen(row, async () => (await import('./RecordScreen')).recordScreenOf(row));

export default [
  { path: '/QueryList/query', title: ['查询列表', 'List'], component: () => import('./pages/QueryPage') },
  {
    path: '/QueryList/sheetExport',
    title: ['列表导出', 'Export of lists'],
    component: () => import('./pages/ListSheetExportPage'),
  },
  {
    path: '/App/queryList',
    title: ['查询列表', 'List'],
    alone: true,
    component: () => import('./pages/PhoneListPage'),
  },
  {
    path: '/App/listHost',
    title: ['查询列表', 'List'],
    alone: true,
    component: () => import('./pages/ListHostPage'),
  },
  ...areas.flatMap(({ lists = [] }) => lists.map(listScreen)),
  ...areas.flatMap(({ records = [] }) => records.map(recordScreen)),
] satisfies RouteRecord[];
