import type { RouteRecord } from '@/core/routing/routes';
import { startPage } from '@/workflow/start/startPage';

export default [
  {
    path: '/quotationManage/assignLabels',
    title: ['分配标签', 'Assign a label'],
    component: () => import('./pages/AssignLabelsPage'),
  },
  {
    path: '/quotationManage/minimumFactoringRate',
    title: ['保理最低利率', 'Lowest factoring rate'],
    authority: 'param:edit',
    component: () => import('./pages/MinimumFactoringRatePage'),
  },
  {
    path: '/quotationManage/financialProduct',
    title: ['金融产品配置', 'Financial product'],
    component: () => import('./pages/FinancialProductForm'),
  },
  startPage('specialPriceApprove', ['客户特殊价格', 'Special price of a customer']),
] satisfies RouteRecord[];
