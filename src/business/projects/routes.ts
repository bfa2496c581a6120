/*
 * Maps paths to the pages for projects, each loaded by a dynamic import once its `component` is
 * called. The four start routes share one page and differ only in path and title:
 * `projectApproval` becomes `/taskguide/start/projectApproval`.
 */
import type { RouteRecord } from '@/core/routing/routes';

const start = (key: string, title: RouteRecord['title']): RouteRecord => ({
  path: `/taskguide/start/${key}`,
  title,
  component: () => import('./pages/ProjectStartPage'),
});

export default [
  start('projectApproval', ['租赁项目审批流程', 'Lease project approval']),
  start('projectApproveFactor', ['保理项目审批流程', 'Factoring project approval']),
  start('loanApprovalProcess', ['放款审批流程', 'Approval of a payout']),
  start('loanApprovalFactoring', ['保理放款审批流程', 'Factoring loan approval']),
  {
    path: '/Project/ProjectInformation',
    title: ['项目信息', 'Project'],
    component: () => import('./pages/ProjectInformationTabs'),
  },
  {
    path: '/Project/riskConditions',
    title: ['风控落实', 'Risk conditions'],
    component: () => import('./pages/RiskConditionsPage'),
  },
] satisfies RouteRecord[];
