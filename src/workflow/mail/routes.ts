/*
 * Declares the mail screens, each loaded on demand. The list and edit pages navigate by these same
 * paths written out as text, so a changed path must change there too.
 */
import type { RouteRecord } from '@/core/routing/routes';

export default [
  {
    path: '/MailApprove/ProcessWorkitemOper',
    title: ['邮件审批按钮', 'Operations by mail'],
    component: () => import('./WorkitemOperConfigList'),
  },
  {
    path: '/MailApprove/ProcessWorkitemEdit',
    title: ['邮件审批按钮', 'Operations by mail'],
    component: () => import('./WorkitemOperConfigEdit'),
  },
  {
    path: '/MailApprove/MailApprovalDispose',
    title: ['邮件审批设置', 'Approval by mail'],
    component: () => import('./MailApprovalDisposePage'),
  },
] satisfies RouteRecord[];
