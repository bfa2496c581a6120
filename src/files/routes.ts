import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/FileManagement/FileCatalog',
    component: () => import('./catalogue/FileCatalogPage'),
    title: ['文件目录', 'File catalogues'],
  },
  // Shows an office document in a window of its own.
  { path: '/OfficeDocument', component: () => import('./office/OfficeDocumentPage'), alone: true },
] satisfies RouteRecord[];
