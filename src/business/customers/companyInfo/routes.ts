/*
 * Registers the list, the form and the versions of company records, each page loaded on demand;
 * the versions page is a named export, so its loader wraps it as `default`.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/Customer/CompanyInfo',
    title: ['公司信息', 'Invoicing data'],
    component: () => import('./pages/CompanyInfoList'),
  },
  {
    path: '/Customer/CompanyAdd',
    title: ['公司信息', 'Invoicing data'],
    component: () => import('./pages/CompanyInfoPage'),
  },
  {
    path: '/Customer/CompanyEdition',
    title: ['历史版本', 'Versions'],
    component: async () => ({ default: (await import('../pages/VersionsPage')).CompanyInfoVersions }),
  },
] satisfies RouteRecord[];
