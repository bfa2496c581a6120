/*
 * Lists the addresses of the manufacturers' screens with titles in two languages. The pages are
 * imported when their component function is called, and the two approval processes get their start
 * pages from startPage. For the loan process, contextMap names the fields of the ticked project
 * that the process context takes over, such as uniqueId for projectUniqueId.
 */
import type { RouteRecord } from '@/core/routing/routes';
import { likeNamed, startPage } from '@/workflow/start/startPage';

export default [
  {
    path: '/business/Manufacturer/Lease',
    title: ['厂商租赁物', "Manufacturers' leases"],
    component: () => import('./pages/ManufacturerLeaseList'),
  },
  {
    path: '/business/Manufacturer/Lease/ManufacturerBuyback',
    title: ['厂商回购', 'Buyback'],
    component: () => import('./pages/ManufacturerBuybackPage'),
  },
  {
    path: '/business/Manufacturer/quotation/ManufacturerPlan',
    title: ['厂商方案', "Manufacturer's plan"],
    component: () => import('./pages/ManufacturerPlanPage'),
  },
  startPage('manufactureProjectApproval', ['厂商项目审批流程', "Approval of a manufacturer's project"]),
  startPage('manufactureLoanApproval', ['厂商项目放款流程', "Loan of a manufacturer's programme"], {
    queryCode: 'manufacturerLoanFlowCreate',
    serviceName: 'manufacturer',
    emptyMsg: ['请先勾选项目！', 'Please tick a project first!'],
    contextMap: {
      ...likeNamed('custName', 'custId', 'projectNo', 'primaryMG'),
      projectUniqueId: 'uniqueId',
      manufacturerId: 'custId',
      custCode: 'customerId',
    },
  }),
] satisfies RouteRecord[];
