import type { RouteRecord } from '@/core/routing/routes';

export default [
  { path: '/Lease/LeaseEdit', title: ['租赁物', 'Leased asset'], component: () => import('./pages/LeaseEditPage') },
  {
    path: '/Lease/LeaseVersions',
    title: ['租赁物历史版本', 'Versions of a lease'],
    component: () => import('./pages/LeaseVersionsPage'),
  },
] satisfies RouteRecord[];
