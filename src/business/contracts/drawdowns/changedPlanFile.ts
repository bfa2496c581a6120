import type { FormValues } from '@/core/documents';

/** Where a repayment plan that changed after the contracts of a drawdown is filed once it was signed. */
export const planOf = ({ factorUniqueId }: FormValues) => ({ mark: 'DGrentTab', fileId: String(factorUniqueId ?? '') });
