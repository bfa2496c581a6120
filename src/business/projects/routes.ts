import { startPage } from '@/workflow/start/startPage';

export default [
  startPage('projectApproval', ['租赁项目审批流程', 'Lease project approval']),
  startPage('projectApproveFactor', ['保理项目审批流程', 'Factoring project approval']),
  startPage('loanApprovalProcess', ['放款审批流程', 'Approval of a payout']),
];
