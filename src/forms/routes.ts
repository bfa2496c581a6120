import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/FormPageByCode',
    component: () => import('./pages/FormPageByCode'),
    title: ['单据', 'Document'],
  },
  {
    path: '/NewFormPageByCode',
    component: () => import('./pages/NewFormPageByCode'),
    title: ['新建单据', 'New document'],
  },
  { path: '/DemoFormPage', component: () => import('./pages/DemoFormPage'), title: ['示例表单', 'Sample form'] },
  {
    path: '/forms/widget',
    component: () => import('./harness/WidgetHarness'),
    title: ['控件', 'Widget'],
    authority: 'admin',
  },
] satisfies RouteRecord[];
