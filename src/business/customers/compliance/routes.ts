/*
 * Leads the paths of compliance to their pages, each loaded when it is opened.
 */
import type { RouteRecord } from '@/core/routing/routes';

const results = () => import('./pages/ComplianceResultPage');

export default [
  { path: '/complianceResult', title: ['合规检查结果', 'Result'], component: results },
  {
    path: '/PersonalComplianceList',
    title: ['合规检查结果', 'Result'],
    // The module's default is the company's page, so the person's page is wrapped as a default of
    // its own.
    component: async () => ({ default: (await results()).PersonalCompliancePage }),
  },
  {
    path: '/Customer/interceptParameters',
    title: ['拦截参数', 'Thresholds'],
    component: () => import('./pages/ParamInterceptPage'),
  },
] satisfies RouteRecord[];
