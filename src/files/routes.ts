/*
 * Ties the addresses of the file pages to their components and titles, each title a pair with
 * Chinese first and English second. The components are imported inside functions, so the code of a
 * page is loaded when its function is called and not together with this table.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/FileManagement/FileCatalog',
    component: () => import('./catalogue/FileCatalogPage'),
    title: ['文件目录', 'File catalogues'],
  },
  {
    path: '/FileManagement/FileTypes',
    component: () => import('./pages/FileTypesPage'),
    title: ['文件类型', 'File types'],
  },
  {
    path: '/FileManagement/DMSFileManagement',
    component: () => import('./pages/DMSFileManagementPage'),
    title: ['档案管理', 'File archive'],
  },
  {
    path: '/FileManagement/ArchivesManagement',
    component: () => import('./pages/ArchivesManagementPage'),
    title: ['项目档案', 'Project files'],
  },
  {
    path: '/FileManagement/FileManagementDebtor',
    component: () => import('./pages/DebtorFileListPage'),
    title: ['我的文件', 'My files'],
  },
  // Shows an office document in a window of its own.
  { path: '/OfficeDocument', component: () => import('./office/OfficeDocumentPage'), alone: true },
] satisfies RouteRecord[];
