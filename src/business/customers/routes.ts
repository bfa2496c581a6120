/*
 * Lists the addresses of the customer screens with their titles, Chinese first and English second.
 * Each component is a function that imports its page when called, so a page's code is loaded only
 * once it is needed. `satisfies` checks the entries against `RouteRecord` and keeps their exact
 * types.
 */
import type { RouteRecord } from '@/core/routing/routes';

/**
 * One module holds both version screens as named exports; the wanted one is handed on as
 * `default`, the shape that a plain page import has.
 */
const versions = (of: 'CompanyVersions' | 'PersonVersions') => async () => ({
  default: (await import('./pages/VersionsPage'))[of],
});

export default [
  {
    path: '/detailedInfo',
    title: ['明细', 'In detail'],
    component: () => import('./pages/DetailedInfoPage'),
    alone: 'phone',
  },
  ...['/Customer/CustAdd', '/Customer/CustInfoAdd'].map((path) => ({
    path,
    title: ['客户信息', 'Customer'] as const,
    // Both addresses open the same page.
    component: () => import('./pages/CustomerPage'),
  })),
  { path: '/Customer/PersonInfoAdd', title: ['个人客户', 'Person'], component: () => import('./pages/PersonPage') },
  {
    path: '/Customer/Materials',
    title: ['客户资料', 'Customer documents'],
    component: () => import('./pages/CustomerMaterialsPage'),
  },
  { path: '/Customer/CustEdition', title: ['历史版本', 'Versions'], component: versions('CompanyVersions') },
  { path: '/Customer/PersonEdition', title: ['历史版本', 'Versions'], component: versions('PersonVersions') },
  {
    path: '/Customer/SalesChange',
    title: ['变更主管户经理', 'New relationship manager'],
    // `SalesChange` and `BDChange` share a module too, so each is wrapped as a default export.
    component: async () => ({ default: (await import('./pages/OwnerChangePage')).SalesChange }),
  },
  {
    path: '/Customer/BDChange',
    title: ['变更BD经理', 'New business developer'],
    component: async () => ({ default: (await import('./pages/OwnerChangePage')).BDChange }),
  },
  {
    path: '/Customer/OPWorkingMapping',
    title: ['OP对应关系', 'Sales and OP'],
    component: () => import('./pages/OPMappingPage'),
  },
  ...['customerInfo', 'customerInfo2'].map((code) => ({
    path: `/Customer/${code}`,
    title: ['客户登记', 'New enquiry'] as const,
    // One page serves both forms; the address is what differs.
    component: () => import('./pages/CustomerFormPage'),
  })),
] satisfies RouteRecord[];
