/*
 * Exports the routes of the price pages: three that import their page on demand, and one that
 * startPage builds for specialPriceApprove. The start page is configured by data alone: the fields
 * it hands to the process, a condition on uniqueId that stops a second approval, and a demand that
 * the first record has an effectSchemaId or a labelUniqueId.
 */
import type { RouteRecord } from '@/core/routing/routes';
import { likeNamed, startPage } from '@/workflow/start/startPage';

export default [
  {
    path: '/quotationManage/assignLabels',
    title: ['分配标签', 'Assign a label'],
    // The import stands inside a function, so evaluating this table doesn't load the page itself.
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
  startPage('specialPriceApprove', ['客户特殊价格', 'Special price of a customer'], {
    queryCode: 'specialPriceApproveStart',
    serviceName: 'customer',
    emptyMsg: ['请先勾选数据！', 'Please tick a row first!'],
    contextMap: likeNamed(
      ...['sales', 'uniqueId', 'custId', 'custCode', 'custName', 'custEnName'],
      ...['limitUniqueId', 'standardAIR', 'standardXIRR'],
    ),
    conditionArray: [
      {
        contextKey: 'uniqueId',
        path: 'uniqueId',
        message: [
          '该数据处于特殊价格审批流程中，发起失败！',
          'The special price of this customer is being approved already!',
        ],
      },
    ],
    demand: {
      that: 'records[0].effectSchemaId || records[0].labelUniqueId',
      message: ['该数据未分配定价标签，发起失败！', 'This customer has no price label yet!'],
    },
  }),
] satisfies RouteRecord[];
