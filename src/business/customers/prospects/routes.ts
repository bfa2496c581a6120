/*
 * Routes to the list of prospects and their versions, each page loaded on demand.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/Customer/BusinessCustomers',
    title: ['商机客户', 'Prospects'],
    component: () => import('./pages/BusinessCustomerList'),
  },
  {
    path: '/Customer/BusinessCustEdition',
    title: ['历史版本', 'Versions'],
    // The page is a named export, so it is wrapped as the default.
    component: async () => ({ default: (await import('../pages/VersionsPage')).ProspectVersions }),
  },
] satisfies RouteRecord[];
