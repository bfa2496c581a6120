import type { FormValues } from '@/core/documents';

/** Where a repayment plan that changed after the contracts of a drawdown is filed once it was signed. */
export const planOf = ({ factorUniqueId }: FormValues) => ({ mark: 'DGrentTab', fileId: String(factorUniqueId ?? '') });

export const PLAN_MISSING = [
  '请上传还款计划变更表的盖章版!',
  'Please upload the sealed copy of the changed repayment plan!',
] as const;
