import type { ComponentType } from 'react';
import type { RouteRecord } from '@/core/routing/routes';
import type { ListRoute } from './contract';

/** List screens that are only settings stand in a file `lists.ts` of their area. */
const files = import.meta.glob<ListRoute[]>('/src/**/lists.ts', { eager: true, import: 'lists' });

const listScreen = (row: ListRoute): RouteRecord => ({
  path: row.path,
  title: row.title,
  authority: row.authority,
  component: async () => {
    const { listScreenOf } = await import('./ListScreen');
    return { default: listScreenOf(row) as ComponentType<never> };
  },
});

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
  ...Object.values(files).flat().map(listScreen),
] satisfies RouteRecord[];
