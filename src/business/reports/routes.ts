/*
 * Ties the addresses of the report screens to their titles, Chinese first and English second, and
 * to functions that import the page when called. A page that is its module's default export is
 * passed on as it is; a named export is wrapped in an object with `default`.
 */
import type { RouteRecord } from '@/core/routing/routes';

/**
 * Both customer screens share one module: `customer('ReportsPage')` gives a loader whose `default`
 * is that export.
 */
const customer = (screen: 'AnalysisPage' | 'ReportsPage') => async () => ({
  default: (await import('./pages/CustomerReportsPage'))[screen],
});

export default [
  {
    path: '/system/FinancialReportTemplateSuiteList',
    title: ['财报模板', 'Report templates'],
    component: () => import('./pages/TemplateSuiteList'),
  },
  {
    path: '/system/FinancialReportTemplateSuite',
    title: ['财报模板', 'Report template'],
    component: () => import('./pages/TemplateSuitePage'),
  },
  {
    path: '/system/FinancialReportTemplateSuiteVersions',
    title: ['历史版本', 'Versions'],
    component: async () => ({ default: (await import('./pages/TemplateSuitePage')).TemplateSuiteVersions }),
  },
  {
    path: '/system/financialReportSchemaEdit',
    title: ['报表页模板', 'Sheet template'],
    component: () => import('./pages/SheetTemplatePage'),
  },
  { path: '/FinancialReport/analysis', title: ['财报分析', 'Compare reports'], component: customer('AnalysisPage') },
  { path: '/FinancialReport/reports', title: ['客户财报', 'Customer’s reports'], component: customer('ReportsPage') },
] satisfies RouteRecord[];
