import type { RouteRecord } from '@/core/routing/routes';

const plans: RouteRecord = {
  path: '/components/plans',
  component: () => import('./pages/PlansPage'),
  title: ['还款计划表格', 'Plans'],
};

export default import.meta.env.DEV ? [plans] : [];
