/*
 * Declares the start pages of the lease and factoring contract approvals.
 */
import { startPage } from '@/workflow/start/startPage';

export default [
  startPage('leaseContractProcess', ['租赁合同审批流程', 'Lease contract approval']),
  startPage('factorrContractProcess', ['保理合同审批流程', 'Factoring contract approval']),
];
