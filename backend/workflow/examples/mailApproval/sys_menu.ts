/*
 * Declares the two menu entries for approval by mail, each with its page path and 'admin'.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-system', [
  [
    'menu-mail-operations',
    ['邮件审批按钮', 'Operations by mail'],
    'mail',
    '/MailApprove/ProcessWorkitemOper',
    ['admin'],
  ],
  ['menu-mail-settings', ['邮件审批设置', 'Approval by mail'], 'mail', '/MailApprove/MailApprovalDispose', ['admin']],
]);
