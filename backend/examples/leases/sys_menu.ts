/*
 * Adds the quotations and the lease calculator under `menu-leases`, both for `staff`.
 */
import { menu } from '../../exampleAccess';

export const examples = menu('menu-leases', [
  ['menu-quotations', ['报价管理', 'Quotations'], '', '/quotationManage/quotationBasicInfoQuery', ['staff']],
  ['menu-lease-calculator', ['租赁计算器', 'Lease calculator'], '', '/quotationManage/leaseCalculator', ['staff']],
]);
