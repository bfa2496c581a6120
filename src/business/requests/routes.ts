/*
 * Lists the start pages of five approval processes, each with its process code and its title in
 * Chinese and English.
 */
import { startPage } from '@/workflow/start/startPage';

export default [
  startPage('sincerityApprovalProcess', ['诚意金审批流程', 'Earnest money approval']),
  startPage('manufactureadmittance', ['厂商准入流程', 'Admission of a manufacturer']),
  startPage('onHireApprovalProcess', ['起租审批流程', 'Start of a lease']),
  startPage('acceptanceApproval', ['验收审批流程', 'Acceptance approval']),
  startPage('refundOfAccountsProcess', ['账款退回流程', 'Refund of accounts']),
];
