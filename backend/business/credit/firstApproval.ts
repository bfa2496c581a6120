import type { Store } from '@backend/server/contract';

/** The day on which the first limit of these customers was approved. */
export const firstApprovalOf = (store: Store, customers: readonly string[]): string | null =>
  store
    .all('limit_credit_info_res')
    .map(({ content }) => content.formData)
    .filter(({ custId }) => customers.includes(String(custId)))
    .flatMap(({ reportApproveDate }) => (reportApproveDate ? String(reportApproveDate) : []))
    .sort()[0] ?? null;
