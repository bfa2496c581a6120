import type { RouteRecord } from '@/core/routing/routes';

const versions = (of: 'CompanyVersions' | 'PersonVersions') => async () => ({
  default: (await import('./pages/VersionsPage'))[of],
});

export default [
  { path: '/Customer/CustAdd', title: ['客户信息', 'Customer'], component: () => import('./pages/CustomerPage') },
  { path: '/Customer/PersonInfoAdd', title: ['个人客户', 'Person'], component: () => import('./pages/PersonPage') },
  { path: '/Customer/CustEdition', title: ['历史版本', 'Versions'], component: versions('CompanyVersions') },
  { path: '/Customer/PersonEdition', title: ['历史版本', 'Versions'], component: versions('PersonVersions') },
] satisfies RouteRecord[];
