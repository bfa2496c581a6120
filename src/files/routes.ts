import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/FileManagement/FileCatalog',
    component: () => import('./catalogue/FileCatalogPage'),
    title: ['文件目录', 'File catalogues'],
  },
] satisfies RouteRecord[];
