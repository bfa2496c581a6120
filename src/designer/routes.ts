/*
 * Declares the pages for working with templates. Each component is a function around a dynamic
 * import, so the code of a page is loaded only when that function is called.
 */
import type { RouteRecord } from '@/core/routing/routes';

/**
 * One permission covers all of these pages, the preview included.
 */
const authority = 'template:edit';

export default [
  {
    path: '/system/SysTemplate',
    title: ['表单模板', 'Templates'],
    component: () => import('./pages/TemplateListPage'),
    authority,
  },
  {
    path: '/system/SchemaParamRelation',
    title: ['参数引用', 'Uses of code tables'],
    component: () => import('./pages/SchemaParamRelationList'),
    authority,
  },
  {
    path: '/system/DataStandard',
    title: ['数据标准', 'Data standards'],
    component: () => import('./pages/DataStandardList'),
    authority,
  },
  // Stands in a frame of the template's page.
  { path: '/system/TemplatePreview', component: () => import('./pages/TemplatePreviewPage'), authority, alone: true },
] satisfies RouteRecord[];
