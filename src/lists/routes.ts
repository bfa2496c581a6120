import type { ComponentType } from 'react';
import type { RouteRecord } from '@/core/routing/routes';
import type { ListRoute } from './contract';

/** List screens that are only settings stand in a file `lists.ts` of their area. */
const files = import.meta.glob<ListRoute[]>('/src/**/lists.ts', { eager: true, import: 'lists' });

const listScreen = (row: ListRoute): RouteRecord => ({
  path: row.path,
  exact: true,
  title: row.title,
  authority: row.authority,
  component: async () => {
    const { listScreenOf } = await import('./ListScreen');
    return { default: listScreenOf(row) as ComponentType<never> };
  },
});

export default [
  { path: '/QueryList/query', exact: true, title: ['查询列表', 'List'], component: () => import('./pages/QueryPage') },
  ...Object.values(files).flat().map(listScreen),
] satisfies RouteRecord[];
