import type { RouteRecord } from '@/core/routing/routes';

/** A new document that was stored is opened by its id from then on. */
const page = { key: 'document', component: () => import('./pages/FormPageByCode') };

export default [
  {
    path: '/FormPageByCode',
    title: ['单据', 'Document'],
    ...page,
  },
  {
    path: '/NewFormPageByCode',
    title: ['新建单据', 'New document'],
    ...page,
  },
  { path: '/DemoFormPage', component: () => import('./pages/DemoFormPage'), title: ['示例表单', 'Sample form'] },
  {
    path: '/forms/widget',
    component: () => import('./harness/WidgetHarness'),
    title: ['控件', 'Widget'],
    authority: 'admin',
  },
] satisfies RouteRecord[];
