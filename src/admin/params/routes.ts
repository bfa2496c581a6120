import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/param/ParameterList',
    title: ['通用参数', 'Code tables'],
    component: () => import('./pages/ParamTypesPage'),
    authority: 'param:query',
  },
] satisfies RouteRecord[];
