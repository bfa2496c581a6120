/*
 * Registers the chart page for staff and loads it through a dynamic import.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/Loan/industryLoanChart',
    title: ['行业放款分布', 'Loans by industry'],
    authority: 'staff',
    component: () => import('./pages/IndustryLoanChartPage'),
  },
] satisfies RouteRecord[];
