/*
 * Lists the routes of the credit business as plain records, each with a path, a title in two
 * languages and a way to load its page. Page modules named in these records are imported only when
 * `component` is called. The request and report pages written before an application go through
 * `entry`, because they share one module, while `startPage` supplies the record for the assessment
 * process.
 */
import type { RouteRecord } from '@/core/routing/routes';
import { startPage } from '@/workflow/start/startPage';

/** What is written about a credit before there is an application. */
const entry = (
  name: keyof typeof import('./reporting/pages/EntryPages'),
  title: readonly [chinese: string, english: string],
): RouteRecord => ({
  path: `/business/credit/${name}`,
  title,
  // The pages are named exports, but a lazily loaded component is expected under `default`, so the
  // chosen export is wrapped. `name` serves twice, as the last part of the path and as the export
  // to read: renaming an export changes the path too, and the type of `name` rejects one that the
  // module doesn't have.
  component: async () => ({ default: (await import('./reporting/pages/EntryPages'))[name] }),
});

/**
 * `satisfies` checks the records without widening them.
 */
export default [
  entry('CreditRequestTransportationPage', ['运输授信申请书', 'Credit request, transport']),
  entry('CreditRequestHCPage', ['医院授信申请书', 'Credit request, hospitals']),
  entry('CreditRequestINDPage', ['工业授信申请书', 'Credit request, industry']),
  entry('CreditReportNoHCPage', ['非医院授信报告', 'Credit report, others than hospitals']),
  startPage('customerAssessApply', ['客户洗钱风险评估流程', 'Money-laundering risk of a customer']),
  {
    path: '/business/credit/PostLoanAmendment',
    title: ['发起贷后变更', 'Amend after funding'],
    component: () => import('./pages/PostLoanAmendmentStartPage'),
  },
  {
    path: '/App/Summary',
    title: ['明细', 'Details'],
    component: () => import('./pages/SummaryPage'),
    alone: 'phone',
  },
  {
    path: '/business/credit/ApprovedLimits',
    title: ['已批准额度', 'Approved limits'],
    component: () => import('./limits/pages/ApprovedLimitsPage'),
  },
  {
    path: '/business/credit/Documents',
    title: ['授信文件', 'Credit documents'],
    component: () => import('./documents/pages/CreditDocumentsPage'),
  },
  {
    path: '/business/credit/approvalAuthority/InforEdit',
    title: ['新增审批权限', 'Add an approval authority'],
    component: () => import('./approvers/pages/ApprovalAuthorityEdit'),
  },
  {
    path: '/business/credit/roeReport',
    title: ['ROE测算报告', 'Return on equity'],
    component: () => import('./limits/pages/RoeReportPage'),
    authority: 'staff',
  },
  {
    path: '/business/credit/DocumentInquiry',
    title: ['客户资料查询', 'Documents of limits'],
    component: () => import('./documents/pages/DocumentInquiryPage'),
  },
  {
    path: '/business/credit/DocumentList',
    title: ['资料管理配置', 'Documents to hand in'],
    component: () => import('./documents/pages/CreditDocumentListSetupPage'),
  },
] satisfies RouteRecord[];
